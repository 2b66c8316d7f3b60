/**
 * Sample firms become records with ids and picture paths, and a three-part notice becomes one HTML
 * string.
 */
const firms = [
  ['青禾农业', '产地直供的时令果蔬', 'apple'],
  ['云栖茶业', '高山茶园，手工制茶', 'tea'],
  ['北辰数码', '智能穿戴与影音设备', 'headphones'],
  ['木与家居', '让小家更舒服的好物', 'lamp'],
  ['晨光牧场', '每日鲜奶配送到家', 'milk'],
  ['远山户外', '露营与徒步装备', 'tent'],
  ['花间美妆', '植物配方护肤品', 'serum'],
  ['小象母婴', '陪伴宝宝的每一步', 'bear'],
  ['行者箱包', '轻便耐用的旅行伙伴', 'suitcase'],
  ['知行书店', '好书与城市阅读空间', 'book'],
  ['跃动体育', '全民健身器材', 'dumbbell'],
  ['海角咖啡', '新鲜烘焙的精品咖啡', 'coffee'],
] as const

/**
 * The place in the list gives both id and picture number, so reordering changes both: the second
 * firm has id 2 and `/imgs/goods/tea/2.png`.
 */
export const partners = firms.map(([name, describe, drawing], place) => ({
  id: place + 1,
  name,
  describe,
  image: `/imgs/goods/${drawing}/${place + 1}.png`,
}))

export const disclaimer = [
  '一、万企联盟展示的企业介绍、图片与链接均由各企业自行提供，其真实性与合法性由该企业负责。',
  '二、点击“立即查看/下载”后，您将离开本应用。外部网站的服务与交易适用该网站自己的条款和隐私政策。',
  '三、联盟内容不构成任何投资或消费建议。如发现信息不实，请通过意见反馈告诉我们。',
]
  .map(paragraph => `<p>${paragraph}</p>`)
  .join('')
