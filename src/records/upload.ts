/** Where the server keeps an uploaded file. */
export interface StoredFile {
  /** As records keep it, without the server's address. */
  url: string
  /** As the screen shows it. */
  fullurl: string
}
