import { readFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import type { Domain, Route } from '../domain.ts'
import { sendStatus } from '../response.ts'
import { sendFile } from '../uploads/uploads.ts'
import { commonAnswers } from './answers/common.ts'
import { feedbackAnswers } from './answers/feedback.ts'
import { newsAnswers } from './answers/news.ts'

/** The notice sounds are the server's: they stay at its root when the app is served from a folder. */
const answerSound: Route = async ({ request, response, url }) => {
  const bytes = await readFile(join(import.meta.dirname, '../../public/imgs/voice', basename(url.pathname))).catch(() => undefined)
  if (bytes) sendFile(request, response, { bytes, type: 'audio/mpeg' })
  else sendStatus(response, 404)
}

/** What belongs to the platform as a whole: its settings, templates, articles, news and feedback. */
export const site: Domain = {
  answers: [commonAnswers, feedbackAnswers, newsAnswers],
  routes: { '/imgs/voice/': answerSound },
}
