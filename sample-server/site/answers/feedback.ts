/*
 * Offers the types of feedback and of complaints, and checks what a signed-in user submits.
 * Complaints must also name a group or a user before they pass through the same checks.
 */
import { ok, refuse, signedIn, type Answer, type Answers } from '../../answer.ts'

/**
 * Codes are places counted from 1, so reordering the names changes their codes.
 */
const types = (names: string[]) => signedIn(() => ok(names.map((name, index) => ({ code: String(index + 1), name }))))

const take: Answer = signedIn(({ fields }) => {
  if (!fields.text('type')) return refuse('请选择类型')
  if (!fields.text('content')) return refuse('请填写相关描述')
  if (fields.list('images').length > 9) return refuse('最多上传9张图片')
  return ok(null, '提交成功')
})

export const feedbackAnswers: Answers = {
  'other.feedbackType': types(['功能建议', '购物体验', '支付与钱包', '聊天与好友', '其他']),
  'other.feedbackAdd': take,
  'other.feedbackType2': types(['欺诈骗钱', '骚扰辱骂', '色情低俗', '违法违规', '冒充他人', '其他']),
  'other.feedbackAdd2': signedIn(call =>
    call.fields.text('group_id') || call.fields.text('to_user_id') ? take(call) : refuse('投诉对象不存在'),
  ),
}
