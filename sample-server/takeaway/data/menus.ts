/** By section, then by drawing: dishes as "title price", or "title price former-price". */
export type Menu = Record<string, Record<string, string>>

/**
 * Several restaurants below use this as their 饮品 section, so a price changed here changes for each
 * of them. They refer to the same object, not to copies of it: code that altered the drinks of one
 * menu would alter the others too.
 */
const drinks = { juice: '冰镇酸梅汤 6, 鲜榨橙汁 12 15', milk: '现磨豆浆 4' }

/**
 * The place in this list also sets the price in inAllFlavours, so inserting a flavour shifts the
 * prices of those after it. Ten flavours make ten dishes a section, sixty for restaurant 12 with
 * its six sections.
 */
const flavours = ['茉莉', '乌龙', '蜜桃', '桂花', '黑糖', '芋泥', '草莓', '杨枝', '椰香', '抹茶']
/**
 * The surcharge runs 0, 1, 2, 3 and starts again: with 珍珠奶茶 at 12, 茉莉 costs 12, 桂花 15 and 黑糖 12
 * once more. The result has the same "title price" form as the handwritten entries, without a
 * former price.
 */
const inAllFlavours = (drink: string, price: number): string =>
  flavours.map((flavour, place) => `${flavour}${drink} ${price + (place % 4)}`).join(', ')

/** By the restaurant's id. */
export const menus: Record<number, Menu> = {
  9: {
    招牌面: { noodles: '红烧牛肉面 17 22, 番茄鸡蛋面 12.5, 老北京炸酱面 15, 酸菜肥肠面 21, 葱油拌面 11, 重庆小面 13' },
    小菜: { greens: '拍黄瓜 6, 凉拌海带丝 5', egg: '卤蛋 2.5', dumplings: '鲜肉锅贴 12 14' },
    饮品: drinks,
  },
  10: {
    热销: { drumstick: '香酥炸鸡 19.9 26, 蜜汁鸡翅 14, 黄金鸡块 12', burger: '招牌双人餐 49 68' },
    汉堡: { burger: '香辣鸡腿堡 16, 芝士牛肉堡 22 25, 深海鳕鱼堡 18, 双层培根堡 26' },
    小食: { fries: '现炸薯条 9, 甘梅地瓜条 10, 芝士薯条 13' },
    饮品: drinks,
  },
  11: {
    招牌小炒: { stirfry: '辣椒炒肉 28 32, 小炒黄牛肉 39, 麻婆豆腐 16, 宫保鸡丁 26, 外婆菜炒蛋 18', fish: '剁椒鱼头 58 68' },
    盖饭: { rice: '鱼香肉丝饭 19, 土豆牛腩饭 26, 梅菜扣肉饭 24, 黄焖鸡米饭 22' },
    时蔬: { greens: '蒜蓉菜心 14, 手撕包菜 13, 清炒西兰花 15' },
    汤和主食: { congee: '紫菜蛋花汤 8, 玉米排骨汤 16, 五常米饭 2' },
    饮品: drinks,
  },
  12: {
    珍珠奶茶: { milktea: inAllFlavours('珍珠奶茶', 12) },
    鲜果茶: { juice: inAllFlavours('鲜果茶', 15) },
    纯茶: { tea: inAllFlavours('清茶', 8) },
    拿铁: { coffee: inAllFlavours('拿铁', 16) },
    鲜奶: { milk: inAllFlavours('鲜奶', 13) },
    小蛋糕: { cake: inAllFlavours('蛋糕', 18) },
  },
  13: {
    披萨: { pizza: '玛格丽特披萨 39 49, 夏威夷披萨 45, 榴莲芝士披萨 59 69, 黑椒牛肉披萨 55' },
    意面: { noodles: '番茄肉酱意面 28, 奶油蘑菇意面 29' },
    小食: { fries: '香草薯角 12', drumstick: '奥尔良烤翅 18', greens: '凯撒沙拉 22' },
    饮品: drinks,
  },
  14: {
    粥: { congee: '皮蛋瘦肉粥 10 12, 鲜虾砂锅粥 26, 南瓜小米粥 7, 香菇滑鸡粥 13' },
    点心: { dumplings: '鲜肉小笼包 12, 水晶虾饺 18, 玉米蒸饺 10', egg: '茶叶蛋 2' },
    饮品: drinks,
  },
  15: {
    寿司: { sushi: '三文鱼寿司 26 32, 鳗鱼寿司 28, 加州卷 22, 玉子寿司 12, 金枪鱼卷 24' },
    轻食: { greens: '鸡胸肉沙拉 25, 藜麦能量碗 29', avocado: '牛油果沙拉 27', rice: '照烧鸡排饭 26', congee: '味噌汤 6' },
  },
  16: {
    烤串: { skewers: '羊肉串 18, 牛肉串 20, 烤鸡翅 14, 烤五花肉 15, 烤韭菜 8', fish: '炭烤秋刀鱼 16' },
    麻辣烫: { hotpot: '骨汤麻辣烫 24 28, 麻辣香锅 36' },
    饮品: drinks,
  },
}

/** A line beneath the title, by drawing. */
export const subtitles: Record<string, string> = {
  noodles: '现点现煮，汤面分装',
  drumstick: '外酥里嫩，趁热更香',
  burger: '现烤面包，整块好肉',
  stirfry: '猛火现炒，锅气十足',
  rice: '配时蔬和例汤',
  congee: '文火慢熬，暖胃',
  greens: '当日新鲜蔬菜',
  pizza: '9寸手拍薄底',
  sushi: '一份六件',
  skewers: '一份五串，炭火现烤',
  milktea: '中杯，默认七分糖',
}
