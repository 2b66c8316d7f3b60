/**
 * Lists banks by their initial.
 */
const names = {
  B: ['北京银行', '渤海银行'],
  G: ['光大银行', '广发银行', '工商银行'],
  H: ['华夏银行'],
  J: ['建设银行', '交通银行'],
  M: ['民生银行'],
  N: ['农业银行', '宁波银行'],
  P: ['平安银行', '浦发银行'],
  X: ['兴业银行'],
  Y: ['邮政储蓄银行'],
  Z: ['招商银行', '中国银行', '中信银行'],
}

/**
 * Ids count from 1 through the groups, so a bank inserted early shifts all later ids.
 */
export const banks = Object.entries(names)
  .flatMap(([initial, list]) => list.map(name => ({ initial, name })))
  .map((bank, place) => ({ id: place + 1, ...bank }))
