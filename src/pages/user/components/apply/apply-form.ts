/*
 * Prepares the form of a shop application. Blank values are the start, valuesOf lays a stored
 * record over them, applicationProblem names the first thing to mend, and requestOf turns the form
 * into what is sent. An empty problem means that the form can go.
 */
import { noShopPlace } from '@/composables/useShopPlace'
import { weekNames } from '@/kavero/utils/opening-times'
import { firstProblem } from '@/kavero/utils/validation'
import type { StoreApplication } from '@/records/settle-in'

export const emptyApplication = {
  name: '',
  describe: '',
  phone: '',
  realname: '',
  openhours: '',
  openweeks: '',
  ...noShopPlace,
  images: [] as string[],
  license: [] as string[],
  logo: [] as string[],
}

export type StoreApplyForm = typeof emptyApplication

export const wrongPhone = '请检查店主电话'

/** A landline with its area code, or a mobile. */
export const isPhone = (text: string): boolean => /^(0\d{2,3}-?\d{7,8}|1[3-9]\d{9})$/.test(text)

/**
 * The later keys replace those of the record: three names become one text joined by hyphens, while
 * without a province the stored area stays. A logo may come as one text, a list or nothing, and is
 * a list afterwards.
 */
export const valuesOf = (record: StoreApplication): Partial<StoreApplyForm> => ({
  ...record,
  area: record.province_name ? [record.province_name, record.city_name, record.area_name].join('-') : record.area,
  logo: [record.logo ?? []].flat().filter(Boolean),
})

/**
 * The order decides which message shows: an empty phone is asked for before its pattern is tested.
 */
export const applicationProblem = (form: StoreApplyForm): string =>
  firstProblem(
    [!form.name.trim(), '请输入门店名称'],
    [!form.describe.trim(), '请输入门店描述'],
    [!form.images.length, '请上传产品展示'],
    [!form.address, '请定位店铺地址'],
    [!form.logo.length, '请上传店铺招牌'],
    [!form.realname.trim(), '请输入店主姓名'],
    [!form.phone, '请输入店主电话'],
    [!isPhone(form.phone), wrongPhone],
    [!form.openhours, '请上传营业时间'],
    [!form.openweeks, '请选择营业周期'],
    [!form.license.length, '请上传营业执照'],
  )

/** An earlier application goes back whole, also with the fields that the form doesn't show. */
export const requestOf = (form: StoreApplyForm, earlier?: StoreApplication) => ({
  images_original: [],
  ...earlier,
  ...form,
  weeks: weekNames(form.openweeks),
  fileImages: form.images.map(url => ({ url })),
  fileImages2: form.license.map(url => ({ url })),
  agreement: false,
})
