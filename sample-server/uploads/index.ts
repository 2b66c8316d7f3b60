/*
 * Registers the upload answers, and serves both file paths with one handler.
 */
import type { Domain } from '../domain.ts'
import { uploadAnswers } from './answers.ts'
import { answerUploads } from './uploads.ts'

export const uploads: Domain = {
  answers: [uploadAnswers],
  routes: { '/storage/': answerUploads, '/uploads/': answerUploads },
}
