import { regionNames } from '@/kavero/utils/address'
import { weekNames } from '@/kavero/utils/opening-times'
import { rules } from '@/kavero/utils/validation'
import type { CentreApplication } from '@/records/centre'
import type { ServerNumber } from '@/records/reply'

export const emptyForm = {
  name: '',
  phone: '',
  realname: '',
  openhours: '',
  openweeks: '',
  area: '',
  area_id: '' as ServerNumber,
  address: '',
  latitude: '' as ServerNumber,
  longitude: '' as ServerNumber,
  images: [] as string[],
  agreement: false,
}

export type ServiceApplyForm = typeof emptyForm

const notices: Record<string, { picture: string; title: string; button: string }> = {
  0: { picture: 'auth_check', title: '正在审核中', button: '修改信息' },
  '-1': { picture: 'auth_reject', title: '您的申请已被驳回！', button: '重新申请' },
}

/** What the person is told of an application that can still be changed. An approved one leaves room for a new one. */
export const noticeOf = (application: CentreApplication | null | undefined) => (application ? notices[application.status] : undefined)

export function formOf(application: CentreApplication): Partial<ServiceApplyForm> {
  if (!noticeOf(application)) return {}
  const { province_name, city_name, area_name, area } = application
  const names = [province_name, city_name, area_name].join('-')
  // Where a city has no districts, only `area` names the township.
  return { ...application, area: province_name && area_name ? names : area || regionNames(application), agreement: false }
}

/** What the server takes: the form, over the application that it corrects. */
export const fieldsOf = (form: ServiceApplyForm, stored: CentreApplication | null | undefined) => ({
  ...(noticeOf(stored) && stored),
  ...form,
  weeks: weekNames(form.openweeks),
  images_original: [],
  fileImages: form.images.map(url => ({ url })),
})

export const phoneProblem = (phone: string): string => (phone ? rules.mobile(phone) && '手机号码不正确' : '请输入手机号')
