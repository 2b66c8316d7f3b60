/** Files that outlive the page: each has an address, which fits into storage and leads back to the file. */

const addressStart = 'file:'

let database: Promise<IDBDatabase> | undefined

function finished<Result>(call: IDBRequest<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    call.onsuccess = () => resolve(call.result)
    call.onerror = () => reject(call.error ?? new Error('the file storage failed'))
  })
}

async function fileStore(mode: IDBTransactionMode): Promise<IDBObjectStore> {
  if (!database) {
    const opening = indexedDB.open('files', 1)
    opening.onupgradeneeded = () => opening.result.createObjectStore('files')
    database = finished(opening)
    // The next file opens it again.
    const reopen = () => (database = undefined)
    database.then(opened => (opened.onclose = reopen), reopen)
  }
  return (await database).transaction('files', mode).objectStore('files')
}

/** Files on their way into the device's store, and those that it had no room for: they last as long as the app runs. */
const inMemory = new Map<string, Blob>()
const shownAt = new Map<string, string>()

/** Keeps a file until `forgetFile`, and answers with its address, which can be used at once. */
export function keepFile(file: Blob): string {
  const address = addressStart + crypto.getRandomValues(new Uint32Array(3)).join('-')
  inMemory.set(address, file)
  fileStore('readwrite')
    .then(store => (store.put(file, address).transaction!.oncomplete = () => inMemory.delete(address)))
    .catch(() => {})
  return address
}

/** The file of a kept or a "blob:" address; undefined when it no longer exists. */
export async function readFile(address: string): Promise<Blob | undefined> {
  if (inMemory.has(address)) return inMemory.get(address)
  if (address.startsWith(addressStart)) return finished<Blob | undefined>((await fileStore('readonly')).get(address))
  if (!/^(blob|data):/.test(address)) return undefined
  return fetch(address).then(
    answer => answer.blob(),
    () => undefined,
  )
}

/** What a picture or a player takes as its source; undefined when a kept file no longer exists. Other addresses stay. */
export async function sourceOf(address: string): Promise<string | undefined> {
  if (!address.startsWith(addressStart)) return address
  const file = shownAt.has(address) ? undefined : await readFile(address).catch(() => undefined)
  if (file) shownAt.set(address, URL.createObjectURL(file))
  return shownAt.get(address)
}

export async function forgetFile(address: string): Promise<void> {
  inMemory.delete(address)
  if (address.startsWith(addressStart)) await finished((await fileStore('readwrite')).delete(address))
}

/** A file's bytes as Base64 text. */
export function readBase64(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result).replace(/^.*,/, ''))
    reader.onerror = () => reject(reader.error ?? new Error('the file could not be read'))
    reader.readAsDataURL(file)
  })
}

/** A picture no longer than `longest` pixels on any side. */
export async function shrinkPicture(file: Blob, longest: number): Promise<Blob> {
  const picture = await createImageBitmap(file).catch(() => undefined)
  if (!picture) return file
  const scale = Math.min(1, longest / Math.max(picture.width, picture.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.ceil(picture.width * scale)
  canvas.height = Math.ceil(picture.height * scale)
  const pen = canvas.getContext('2d')!
  // What is see-through would turn black.
  pen.fillStyle = 'white'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return new Promise(resolve => canvas.toBlob(small => resolve(small ?? file), 'image/jpeg', 0.85))
}
