/** Where the server keeps an uploaded file. */
export interface StoredFile {
  /** As records keep it, without the server's address. */
  url: string
  /** As the screen shows it. */
  fullurl: string
  size?: number | string
  /** The name that it came with. */
  title?: string
}

/** Short-lived keys that the server hands out for uploads. */
export interface StorageCredentials {
  accessKeyId: string
  accessKeySecret: string
  securityToken: string
}

declare module './reply' {
  interface Replies {
    'common.upload': StoredFile
    'imchat.sample': StorageCredentials
    'imchat.Preload': unknown
  }
}
