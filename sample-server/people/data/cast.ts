const names = {
  anran: '安然',
  baixue: '白雪',
  baoyu: '包宇',
  chenchen: '陈晨',
  chengxi: '程曦',
  caoyang: '曹阳',
  dengjie: '邓杰',
  dongqing: '董晴',
  fangyuan: '方圆',
  gaofei: '高飞',
  guojing: '郭婧',
  hanmei: '韩梅',
  huanglei: '黄蕾（周三手工课接龙中，新朋友先看群公告）',
  hejun: '何俊',
  linxi: 'Lindsay Featherstonehaugh-Montgomery',
  liuyang: '刘洋',
  luona: '罗娜',
  maxiao: '马骁',
  sunyue: '孙悦',
  songjia: '宋佳',
  wutong: '吴桐',
  xulu: '许露',
  yangfan: '杨帆',
  zhoumo: '周墨',
  zhaomin: '赵敏',
}

/** What some have put in the place of a drawn face: a photo from head to foot, one that has been deleted since, and nothing. */
const photos: Record<string, string> = { sunyue: '/imgs/upright/sunyue.png', songjia: '/imgs/lost/songjia.png', maxiao: '' }

/** The people who fill contacts, groups, teams and reviews: ids 101 to 125. The first signs in as anran101, with mobile 13500000101. */
export const cast = Object.entries(names).map(([name, nickname], place) => {
  const id = 101 + place
  return { id, username: `${name}${id}`, nickname, mobile: `13500000${id}`, inviteCode: `TV${id}`, avatar: photos[name] }
})
