export function drawPicture(path: string): string | undefined {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 10 10"><rect width="10" height="10" fill="#eee"/></svg><!-- ${path.length} -->`
}
