/*
 * Puts the map services on the server's routes, next to the app's own map answer. Both ways in
 * lead to `answerMapService`: requests under "/v3/" get JSON or the map picture, and those under
 * "/ws/" get a script that hands the same kind of result to a callback.
 */
import type { ServerResponse } from 'node:http'
import type { Domain, Route } from '../domain.ts'
import { sendJson, sendPicture, sendStatus } from '../response.ts'
import { mapAnswers } from './answers.ts'
import { drawMap } from './drawing.ts'
import { answerMapService } from './services.ts'

const answerMap: Route = ({ response, url }) => {
  const found = answerMapService(url.pathname, url.searchParams)
  if (found) return sendJson(response, found)
  // Another path leaves false here and an unusable position leaves undefined; both end in a 404.
  const picture = url.pathname === '/v3/staticmap' && drawMap(url.searchParams)
  return picture ? sendPicture(response, picture) : sendStatus(response, 404)
}

/** A browser gets at the location service by JSONP only. This one shares the app's origin, so it offers nothing else. */
function answerByScript(response: ServerResponse, { pathname, searchParams: query }: URL): void {
  const callback = query.get('callback') ?? ''
  // The callback is written into the script as it stands, so it has to be a single word of
  // letters, digits and underscores.
  if (query.get('output') !== 'jsonp' || !/^\w+$/.test(callback)) return sendStatus(response, 400)
  const found = answerMapService(pathname, query)
  if (!found) return sendStatus(response, 404)
  response.setHeader('content-type', 'application/javascript; charset=utf-8')
  response.end(`${callback}&&${callback}(${JSON.stringify(found)})`)
}

export const map: Domain = {
  answers: [mapAnswers],
  routes: { '/v3/': answerMap },
  scripts: { '/ws/': answerByScript },
}
