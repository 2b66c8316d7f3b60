/*
 * Takes a vote from the question to its result: the person confirms the cost, `doubt` is asked
 * whether the vote may be sent, and the reply is reported. `voted` is called only after a reply
 * with code 1, so a caller can refresh its figures there.
 */
import { useBusy } from '@/composables/useBusy'
import { useDoubt } from '@/composables/useDoubt'
import { useNextStep } from '@/composables/useNextStep'
import { $http } from '@/kavero/request'
import type { VoteGoods } from '@/records/promotion'
import { isLost } from '@/records/reply'
import { showModal } from '@/runtime/screen/feedback'

/** Asks whether the points shall be spent, and casts the vote. `name` is how the question writes the goods. */
export function useVote(activityId: string | undefined, voted?: () => unknown) {
  const { run } = useBusy()
  const next = useNextStep()
  const doubt = useDoubt(`vote_${activityId}`, '投票成功')

  return ({ id, title, gvoteint }: VoteGoods, name = title) =>
    run(async () => {
      const content = `确认使用${gvoteint}签到积分投票给【${name}】吗？`
      const { confirm } = await showModal({ title: '投票确认', content, confirmText: '确认投票', cancelText: '取消投票' })
      if (!confirm || !(await doubt.mayRepeat())) return
      const reply = await doubt.watch(() => $http('goods.vote', { id, act_id: activityId }))
      // A lost reply doesn't tell whether the points were spent, so the person is sent to their
      // own votes.
      if (isLost(reply)) next.say('投票结果未确认，请到“我的投票”查看')
      if (reply.code !== 1) return
      next.say(reply.msg)
      voted?.()
    })
}
