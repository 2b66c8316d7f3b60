import { execFile } from 'node:child_process'
import { randomUUID } from 'node:crypto'
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { fileURLToPath } from 'node:url'
import { promisify } from 'node:util'
import type { Route } from 'playwright-core'
import { preview } from 'vite'
import { answerRequest } from '../../sample-server/index'
import { addOwnName } from '../../sample-server/origin'
import { serveSockets } from '../../sample-server/sockets'
import { forgetWorld } from '../../sample-server/worlds'
import { uncompressed } from './setup'
import { launchBrowser } from './phone'

/** The names in the README's settings. */
const serverNames = ['shop.example.com', 'pictures.example.com', 'media.example.com']
export const folder = '/h5/'

const addressOf = (server: Pick<Server, 'address'>): string => `127.0.0.1:${(server.address() as AddressInfo).port}`

/** In a process of its own, whose settings can't reach the other tests. */
async function buildAsTheReadmeTells(): Promise<string> {
  const script = fileURLToPath(new URL('../../scripts/test-build.mjs', import.meta.url))
  const { stdout } = await promisify(execFile)(process.execPath, [script, '--real-server'])
  return stdout.trim().split('\n').at(-1)!
}

/** The sample server's answers as a real server gives them: to the app on another origin, and without its controls. */
async function startServer(world: string): Promise<Server> {
  function admit({ headers }: IncomingMessage): void {
    delete headers.origin
    delete headers['sec-fetch-site']
    headers.cookie = `world=${world}`
  }
  function answer(request: IncomingMessage, response: ServerResponse): void {
    const notFound = () => void response.writeHead(404).end()
    const isApi = request.url!.startsWith('/norvic/')
    response.setHeader('access-control-allow-origin', '*')
    response.setHeader('access-control-allow-methods', 'GET, POST, PUT')
    response.setHeader('access-control-allow-headers', isApi ? 'token, platform, content-type' : 'authorization, *')
    admit(request)
    if (request.url!.startsWith('/sample/')) notFound()
    else if (request.method === 'OPTIONS') response.end()
    else void answerRequest(request, response, notFound)
  }
  serverNames.forEach(addOwnName)
  const server = createServer(answer).on('upgrade', admit)
  serveSockets(server)
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  return server
}

/** An operator's whole site, and a browser that finds nothing else: the app under any name, and the server under its own. */
export async function openRealSite() {
  const world = randomUUID()
  const [outDir, server] = await Promise.all([buildAsTheReadmeTells(), startServer(world)])
  const files = await preview({
    configFile: false,
    base: folder,
    logLevel: 'silent',
    build: { outDir },
    plugins: [uncompressed],
    preview: { host: '127.0.0.1', port: 0, allowedHosts: true, cors: false },
  })
  const names = Object.fromEntries(serverNames.map(name => [name, addressOf(server)]))
  const browser = await launchBrowser({ ...names, '*': addressOf(files.httpServer) })

  return {
    browser,
    world,
    /** Stands in for a map service at its own host. */
    async answerMap(route: Route): Promise<void> {
      const { pathname, search } = new URL(route.request().url())
      const answer = await fetch(`http://${addressOf(server)}${pathname}${search}`)
      await route.fulfill({ status: answer.status, contentType: answer.headers.get('content-type') ?? '', body: await answer.text() })
    },
    async close(): Promise<void> {
      await browser.close()
      server.close().closeAllConnections()
      forgetWorld(world)
      await files.close()
    },
  }
}
