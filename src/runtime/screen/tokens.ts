/** The value of a colour or font token, for what no style reaches: a canvas, the browser's own bar. */
export function token(name: `--${string}`): string {
  return getComputedStyle(document.documentElement).getPropertyValue(name).trim()
}

/** A colour as a canvas takes it: "var(--brand)" becomes the token's value, any other stays as it is. */
export function plainColour(colour: string): string {
  return colour.replace(/var\((--[\w-]+)\)/g, (_, name: `--${string}`) => token(name))
}
