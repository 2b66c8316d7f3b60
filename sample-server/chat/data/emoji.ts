/** The chat's emoji: the code that a message carries, and the name of its picture. */
export const emoji = ['微笑', '大笑', '难过', '惊讶', '眨眼', '喜欢', '生气', '害羞', '流泪', '酷'].map((name, index) => ({
  name: `[${name}]`,
  file: `face-${index + 1}.png`,
}))
