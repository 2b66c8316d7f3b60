import type { Domain } from '../domain.ts'
import { commonAnswers } from './answers/common.ts'
import { feedbackAnswers } from './answers/feedback.ts'
import { newsAnswers } from './answers/news.ts'

/** What belongs to the platform as a whole: its settings, templates, articles, news and feedback. */
export const site: Domain = {
  answers: [commonAnswers, feedbackAnswers, newsAnswers],
}
