/*
 * Joins the answers of the single areas into one table from API key to answering function. An
 * area's answers take effect here only once they are imported and spread below.
 */
import type { Answers } from '../answer.ts'
import { addressAnswers } from './address.ts'
import { cartAnswers } from './cart.ts'
import { categoryAnswers } from './category.ts'
import { chatAnswers } from './chats.ts'
import { checkoutAnswers } from './checkout.ts'
import { commonAnswers } from './common.ts'
import { couponAnswers } from './coupons.ts'
import { feedbackAnswers } from './feedback.ts'
import { goodsAnswers } from './goods.ts'
import { noticeAnswers } from './notices.ts'
import { orderAnswers } from './orders.ts'
import { profileAnswers } from './profile.ts'
import { uploadAnswers } from './uploads.ts'
import { rechargeAnswers } from './recharge.ts'
import { signInAnswers } from './sign-in.ts'
import { userAnswers } from './user.ts'
import { wechatAnswers } from './wechat.ts'

/**
 * The spreads run from top to bottom, so if two areas answer the same key, the lower one silently
 * replaces the upper. A key should therefore live in one area only.
 */
export const answers: Answers = {
  ...commonAnswers,
  ...signInAnswers,
  ...userAnswers,
  ...wechatAnswers,
  ...rechargeAnswers,
  ...profileAnswers,
  ...chatAnswers,
  ...categoryAnswers,
  ...goodsAnswers,
  ...cartAnswers,
  ...checkoutAnswers,
  ...orderAnswers,
  ...couponAnswers,
  ...addressAnswers,
  ...uploadAnswers,
  ...noticeAnswers,
  ...feedbackAnswers,
}
