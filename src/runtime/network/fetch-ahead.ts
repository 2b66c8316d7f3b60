/* Brings scripts and styles to the phone without running them, so that the app can choose the moment for that. */

/** The build writes this beside the table of pages: each page's files, as places in the list of all names. */
interface FileLists {
  names: string[]
  pages: Record<string, number[]>
}

/** Answers with a function that tells the addresses of a page's files. */
export async function fetchFileLists(tableAddress: string): Promise<(path: string) => string[]> {
  const { names, pages } = (await (await fetch(tableAddress.replace(/\.js$/, '.json'))).json()) as FileLists
  return path => (pages[path] ?? []).map(place => new URL(names[place]!, tableAddress).href)
}

const isStyle = (address: string): boolean => address.endsWith('.css')

const asked = new Set<string>()

function addLink(settings: Partial<HTMLLinkElement>): Promise<HTMLLinkElement> {
  const link = Object.assign(document.createElement('link'), { crossOrigin: '', ...settings })
  return new Promise((resolve, reject) => {
    link.addEventListener('load', () => resolve(link))
    link.addEventListener('error', () => {
      // Whoever needs the file asks for it only if there is no link to it.
      link.remove()
      reject(new Error(`${link.href} was lost on its way`))
    })
    document.head.append(link)
  })
}

/** Leaves out what the app has fetched for its own needs. */
function unlinked(addresses: string[], links: string): string[] {
  return addresses.filter(address => !document.head.querySelector(`${links}[href$="${address.slice(address.lastIndexOf('/'))}"]`))
}

async function downloadStyle(href: string): Promise<void> {
  try {
    await addLink({ href, rel: 'preload', as: 'style' })
  } catch (error) {
    // Chrome keeps the loss for the next who asks, and that mustn't be the page. With the "#", nobody takes this link for the styles.
    await addLink({ href: `${href}#lost`, rel: 'stylesheet', media: 'not all' }).then(link => link.remove())
    throw error
  }
}

/**
 * The browser holds these files for this window, whatever the server says about its cache. Answers with those that are new.
 * Safari knows `modulepreload` only from 17 on.
 */
export async function download(addresses: string[]): Promise<string[]> {
  const files = unlinked(addresses.filter(address => !asked.has(address)), 'link')
  for (const address of addresses) asked.add(address)
  const script = document.createElement('link').relList.supports('modulepreload') ? { rel: 'modulepreload' } : { rel: 'preload', as: 'script' }
  await Promise.all(files.map(href => (isStyle(href) ? downloadStyle(href) : addLink({ href, ...script }))))
  return files
}

/** Puts the styles among these files to use, in their order. */
export async function applyStyles(addresses: string[]): Promise<void> {
  await Promise.all(unlinked(addresses.filter(isStyle), '[rel=stylesheet]').map(href => addLink({ href, rel: 'stylesheet' })))
}
