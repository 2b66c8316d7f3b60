/**
 * Holds the fixed tables of cards, drawing sizes and drawing styles that the assistant offers.
 * Rows are looked up by id, so ids must stay unique within a table, and singleCard shares its
 * numbering with cards because both are searched together. Style and size ids also form picture
 * names.
 */
export const freeQuestions = 3

export const singleCard = { id: 1, title: '按次数', num: 5, price: '1.50' }

export const cards = [
  { id: 2, title: '体验卡', num: 50, price: '9.90' },
  { id: 3, title: '常用卡', num: 200, price: '29.90' },
  { id: 4, title: '畅聊卡', num: 800, price: '89.00' },
]

/**
 * The showpieces pick a size by place modulo the length, so this table must not become empty.
 */
export const drawSizes = [
  { id: 1, title: '方形 1:1', width: 300, height: 300 },
  { id: 2, title: '横版 4:3', width: 400, height: 300 },
  { id: 3, title: '竖版 3:4', width: 300, height: 400 },
]

/** The colours run from the top of the sky to the nearest hills. */
export const drawStyles = [
  { id: 1, title: '水彩', memo: '颜色清透，适合风景和小物', colours: ['#9fd3f7', '#fff3dc', '#ffd26b', '#a8dcc0', '#4ea582'] },
  { id: 2, title: '水墨', memo: '留白多，远山近水层次分明', colours: ['#f6f1e7', '#ebe4d6', '#d8463a', '#b5b8b4', '#3c4442'] },
  { id: 3, title: '油画', memo: '色彩浓烈，像黄昏的光', colours: ['#e8573f', '#ffd08a', '#fff3c4', '#b8583f', '#5a2a36'] },
  { id: 4, title: '星夜', memo: '深蓝夜色，安静梦幻', colours: ['#10194a', '#5560b8', '#fff6cf', '#33397f', '#12163a'] },
  { id: 5, title: '霓虹', memo: '高对比的紫与粉，有未来感', colours: ['#2a0f5c', '#ff5fa8', '#7ff3ff', '#7a2fc0', '#1d0b40'] },
  { id: 6, title: '童话', memo: '柔和的糖果色，适合绘本', colours: ['#ffc9de', '#fff6e0', '#ffffff', '#cdb8f5', '#7fc9c0'] },
]
