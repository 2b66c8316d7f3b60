/*
 * Hooks one request handler, and sockets when there is an HTTP server, into Vite's development and
 * preview servers. The handler tries a path as a picture, then as a script, then as a route, and
 * hands whatever matches nothing back to Vite through next(). Domains in the registry add scripts
 * and routes of their own, matched by the start of the path. API calls go on to dispatch and
 * control calls to control, and both replies leave as JSON.
 */
import type { Connect, Plugin, PreviewServer, ViteDevServer } from 'vite'
import { control } from './control.ts'
import { dispatch } from './dispatch.ts'
import type { Route } from './domain.ts'
import { addOwnName, isFromOwnOrigin } from './origin.ts'
import { drawPicture } from './pictures/index.ts'
import { domains, gather } from './registry.ts'
import { readCookie, readFields } from './request.ts'
import { sendJson, sendPicture, sendStatus } from './response.ts'
import { serveSockets } from './sockets.ts'
import { worldNamed } from './worlds.ts'

/** Everything outside the app, answered by Vite's own server. */
export function sampleServer(): Plugin {
  return {
    name: 'sample-server',
    configureServer: server => serve(server, server.config.server.host),
    configurePreviewServer: server => serve(server, server.config.preview.host),
  }
}

function serve({ middlewares, httpServer }: ViteDevServer | PreviewServer, host?: string | boolean): void {
  // The host may also be a boolean or missing, and then there is no name to add.
  if (typeof host === 'string') addOwnName(host)
  middlewares.use(answerRequest)
  // Vite has no HTTP server of its own in middleware mode, so there is nothing to attach sockets
  // to.
  if (httpServer) serveSockets(httpServer)
}

const answerApi: Route = async ({ request, response, url }) => {
  const reply = await dispatch({
    method: request.method ?? 'GET',
    path: decodeURI(url.pathname.slice('/norvic/'.length)),
    fields: await readFields(request, url),
    token: String(request.headers.token ?? ''),
    world: readCookie(request, 'world'),
    origin: `http://${request.headers.host}`,
  })
  sendJson(response, reply)
}

const answerControl: Route = async ({ request, response, url }) => {
  if (request.method !== 'POST') return sendStatus(response, 405)
  sendJson(response, control(url.pathname.slice('/sample/'.length), await readFields(request, url), readCookie(request, 'world')))
}

/**
 * The first matching start wins, so the two fixed routes come before whatever a domain registers.
 */
const routes: [start: string, Route][] = [['/norvic/', answerApi], ['/sample/', answerControl], ...gather(domain => [domain.routes])]
const scripts = [...gather(domain => [domain.scripts])]

export const answerRequest: Connect.NextHandleFunction = async (request, response, next) => {
  // Connect keeps the full address in originalUrl, while url may have been shortened by a mount
  // path.
  const address = request.originalUrl ?? request.url ?? ''
  const [path = ''] = address.split('?')
  try {
    // When nothing is drawn for such a path, the search goes on with scripts and routes.
    const picture = /^\/(imgs|goods|assets\/addons)\//.test(path) && drawPicture(path, domains)
    if (picture) return sendPicture(response, picture)
    const script = scripts.find(([start]) => path.startsWith(start))?.[1]
    if (script) return script(response, new URL(address, 'http://localhost'))
    const route = routes.find(([start]) => path.startsWith(start))?.[1]
    if (!route) return next()
    if (!isFromOwnOrigin(request.headers)) return sendStatus(response, 403)
    // The await keeps a route's rejection inside this try, where it is logged and answered with
    // 500.
    await route({ request, response, url: new URL(address, 'http://localhost'), world: worldNamed(readCookie(request, 'world')) })
  } catch (error) {
    console.error(`sample server: ${path} failed`, error)
    sendStatus(response, 500)
  }
}
