/** The server sends the pictures of a carousel as addresses or as records. */
export const slidesOf = (pictures: (string | { image: string })[]) =>
  pictures.map(picture => (typeof picture === 'string' ? { image: picture } : picture))
