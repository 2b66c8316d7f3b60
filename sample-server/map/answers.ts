/*
 * Turns a chosen position into its address, and refuses when either coordinate comes out as 0.
 */
import { ok, refuse, type Answers } from '../answer.ts'
import { addressAt } from './services.ts'

export const mapAnswers: Answers = {
  'common.gaodeude': ({ fields }) => {
    const [longitude, latitude] = [fields.number('longitude'), fields.number('latitude')]
    return longitude && latitude ? ok(addressAt({ longitude, latitude })) : refuse('请选择位置')
  },
}
