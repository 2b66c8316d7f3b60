/** What is on sale when the auction first opens: name, drawing, price. */
export const firstLots = [
  ['手作青瓷茶杯', 'mug', '30.00'],
  ['陈年普洱礼盒', 'tea', '48.00'],
  ['复古黄铜台灯', 'lamp', '66.00'],
  ['限量机械腕表', 'watch', '1880.00'],
  ['深山百花蜜', 'honey', '25.00'],
  ['木质调淡香水', 'perfume', '88.00'],
  ['头层牛皮手袋', 'handbag', '360.00'],
  ['桌面文竹盆景', 'plant', '36.00'],
  ['典藏版泰迪熊', 'bear', '58.00'],
  ['胡桃木蓝牙音箱', 'speaker', '128.00'],
  ['作者签名精装书', 'book', '42.00'],
  ['手工锻打铁锅', 'pan', '96.00'],
] as const
