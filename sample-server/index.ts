import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Connect, Plugin, PreviewServer, ViteDevServer } from 'vite'
import { control } from './control.ts'
import { dispatch } from './dispatch.ts'
import { drawMap } from './map/drawing.ts'
import { answerMapService } from './map/services.ts'
import { drawPicture } from './pictures/index.ts'
import { readCookie, readFields } from './request.ts'
import { answerUploads } from './uploads.ts'
import { worldNamed } from './world.ts'
import { serveGateway } from './sockets.ts'

/** Everything outside the app, answered by Vite's own server. */
export function sampleServer(): Plugin {
  return {
    name: 'sample-server',
    configureServer: serve,
    configurePreviewServer: serve,
  }
}

function serve({ middlewares, httpServer }: ViteDevServer | PreviewServer): void {
  middlewares.use(answerRequest)
  if (httpServer) serveGateway(httpServer)
}

export const answerRequest: Connect.NextHandleFunction = async (request, response, next) => {
  const address = request.originalUrl ?? request.url ?? ''
  if (!/^\/(imgs|assets\/addons|norvic|sample|storage|uploads|ws|v3)\//.test(address)) return next()
  try {
    const url = new URL(address, 'http://localhost')
    if (/^\/(norvic|sample)\//.test(address)) return await answerCall(request, response, url)
    if (/^\/(storage|uploads)\//.test(address)) {
      return await answerUploads(request, response, url.pathname, worldNamed(readCookie(request, 'world')))
    }
    const found = answerMapService(url.pathname, url.searchParams)
    if (found) return sendJson(response, found)
    const picture = url.pathname === '/v3/staticmap' ? drawMap(url.searchParams) : drawPicture(url.pathname)
    if (picture) return sendPicture(response, picture)
  } catch (error) {
    console.error(`sample server: ${address.split('?')[0]} failed`, error)
    response.statusCode = 500
    return void response.end()
  }
  next()
}

async function answerCall(request: IncomingMessage, response: ServerResponse, url: URL): Promise<void> {
  const fields = await readFields(request, url)
  const world = readCookie(request, 'world')
  const method = request.method ?? 'GET'
  const reply = url.pathname.startsWith('/sample/')
    ? control(method, url.pathname.slice('/sample/'.length), fields, world)
    : await dispatch({
        method,
        path: decodeURI(url.pathname.slice('/norvic/'.length)),
        fields,
        token: String(request.headers.token ?? ''),
        world,
        origin: `http://${request.headers.host}`,
      })
  sendJson(response, reply)
}

function sendJson(response: ServerResponse, body: unknown): void {
  response.setHeader('content-type', 'application/json; charset=utf-8')
  response.setHeader('cache-control', 'no-store')
  response.end(JSON.stringify(body))
}

function sendPicture(response: ServerResponse, picture: string): void {
  // The addresses end in .png and .jpg; browsers go by the content type.
  response.setHeader('content-type', 'image/svg+xml; charset=utf-8')
  response.setHeader('cache-control', 'public, max-age=604800')
  response.end(picture)
}
