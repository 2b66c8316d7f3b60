import type { Domain, Route } from '../domain.ts'
import { sendJson, sendPicture, sendStatus } from '../response.ts'
import { mapAnswers } from './answers.ts'
import { drawMap } from './drawing.ts'
import { answerMapService } from './services.ts'

const answerMap: Route = ({ response, url }) => {
  const found = answerMapService(url.pathname, url.searchParams)
  if (found) return sendJson(response, found)
  const picture = url.pathname === '/v3/staticmap' && drawMap(url.searchParams)
  return picture ? sendPicture(response, picture) : sendStatus(response, 404)
}

export const map: Domain = {
  answers: [mapAnswers],
  routes: { '/ws/': answerMap, '/v3/': answerMap },
}
