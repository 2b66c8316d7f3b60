import { useForm } from '@/composables/useForm'
import { useNextStep } from '@/composables/useNextStep'
import { $http } from '@/kavero/request'
import { showToast } from '@/runtime/screen/feedback'
import { usePage } from '@/runtime/stack/page-events'
import { returnTo } from '@/runtime/stack/pages'
import { orderList } from './targets'

type Scores = Record<string, number>

export const notChosen: number = -1

/** The first thing that a review lacks. `delivery`, where it is asked for, is 0 or 1 once it is chosen. */
function reviewProblem(content: string, scores: Scores): string | undefined {
  if (!content.trim()) return '请填写评价内容'
  if (Object.entries(scores).some(([name, stars]) => name.endsWith('_level') && !stars)) return '请评级星级'
  return scores.delivery === notChosen ? '请对外卖小哥评价' : undefined
}

/** The review of the order that the page's query names. `thanks` stands in place of the server's word. */
export function useMealReview<Asked extends Scores>(scores: Asked, thanks?: string) {
  const { id } = usePage().query
  const next = useNextStep()
  const form = useForm({ scores, content: '', is_anonymous: 0, images: [] as string[] }, { uploadNotice: '有正在上传中的图片请稍等' })

  function send() {
    const { scores, ...story } = form.model
    return $http('take.comment', { id, ...scores, ...story })
  }

  function publish(): void {
    const problem = reviewProblem(form.model.content, form.model.scores)
    if (problem) showToast(problem)
    else void form.submit(send, ({ msg }) => next.run(() => returnTo(orderList), thanks ?? msg, 1500))
  }

  return { form, model: form.model, publish }
}
