/*
 * Translates a full reduction between its stored record, the form and the request that saves it.
 * termsOf and valuesOfTerms mirror each other and must change together; formOf and requestOf add
 * the choice of goods to them.
 */
import { firstProblem } from '@/kavero/utils/validation'
import type { ReductionTier } from '@/records/company-activity'
import type { PromotedGoods, TakeCouponRecord, UnsavedReduction } from '@/records/restaurant'

/** A full reduction as its editor and its view show it. */
export interface ReductionForm {
  name: string
  usetimestart: string
  usetimeend: string
  tiers: ReductionTier[]
  isForAll: boolean
  goods: PromotedGoods[]
}

export const newReduction: ReductionForm = {
  name: '',
  usetimestart: '',
  usetimeend: '',
  tiers: [{ full: '', discount: '' }],
  isForAll: true,
  goods: [],
}

/**
 * A tier of full '30' and discount '6' becomes enough '30' and amount '6'.
 */
export const termsOf = ({ name, usetimestart, usetimeend, tiers }: ReductionForm): UnsavedReduction => ({
  name,
  usetimestart,
  usetimeend,
  rules: tiers.map(({ full, discount }) => ({ enough: full, amount: discount })),
})

export const valuesOfTerms = ({ name, usetimestart, usetimeend, rules }: UnsavedReduction) => ({
  name,
  usetimestart,
  usetimeend,
  tiers: rules.map(({ enough, amount }) => ({ full: enough, discount: amount })),
})

export const formOf = (stored: TakeCouponRecord): ReductionForm => ({
  ...valuesOfTerms(stored),
  isForAll: Number(stored.is_fit) === 0,
  goods: stored.goods_ids_arr,
})

/**
 * For all goods, is_fit and goods_ids are both 0 and any picked goods are left out. Otherwise the
 * ids are joined in the order of the list, such as '909,901'.
 */
export const requestOf = (form: ReductionForm) => ({
  ...termsOf(form),
  type: 'cash',
  is_fit: form.isForAll ? 0 : 1,
  goods_ids: form.isForAll ? 0 : form.goods.map(({ id }) => id).join(','),
})

/**
 * With both dates missing, the end is asked for first.
 */
export const reductionProblem = ({ name, usetimestart, usetimeend }: ReductionForm): string =>
  firstProblem([!name.trim(), '请输入活动名称'], [!usetimeend, '请选择结束日期'], [!usetimestart, '请选择开始日期'])
