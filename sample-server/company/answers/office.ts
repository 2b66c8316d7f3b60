/*
 * Answers a seller's calls about the shop itself: applying for one, reading and saving its
 * details, and looking at its visits, takings and settlements. An application waits in a state
 * keyed by user id until a timer decides on it; approval founds the company and links it to the
 * user, and from then on the status comes from the user's job. The figures are worked out from the
 * bills and visits at the time of the call, so no totals have to be kept in step.
 */
import { inYuan, sumBy } from '../../amounts.ts'
import { ok, pageOf, signedIn, type Answers, type Fields } from '../../answer.ts'
import { logoOf } from '../../shop/data/companies.ts'
import { day, startOfDay, timeText } from '../../time.ts'
import { defineState } from '../../world.ts'
import { billsOf, incomeOf, takingsOf, timeToSettle, type Bill } from '../bills.ts'
import { allRights, profiles, templates, trades } from '../data/offices.ts'
import { demand, forSeller, foundCompany, isMobile, jobOf, objectionTo, postOf, reviewTime } from '../offices.ts'

/** By user id. */
const applicationsOf = defineState(() => new Map<number, { status: number; status_msg: string }>())

function readName(fields: Fields): string {
  const name = fields.text('name')
  demand(name && name.length <= 20, '请填写店铺名称，不超过20个字')
  return name
}

function readContact(fields: Fields) {
  const contact = { realname: fields.text('realname'), phone: fields.text('phone'), area: fields.text('area'), address: fields.text('address') }
  demand(contact.realname, '请填写联系人')
  demand(isMobile(contact.phone), '请填写正确的手机号')
  demand(contact.area && contact.address, '请填写完整的店铺地址')
  return contact
}

/**
 * Adds up whole cents and turns only the sum into yuan, so no rounding builds up from bill to
 * bill.
 */
const total = (bills: Bill[], amountOf: (bill: Bill) => number): string => inYuan(sumBy(bills, amountOf))

export const officeAnswers: Answers = {
  'company.cate': () => ok(trades),

  'company.info': signedIn(({ world, user }) =>
    ok(jobOf(world, user) ? { status: 1, status_msg: '' } : (applicationsOf(world).get(user.id) ?? null)),
  ),

  'company.apply': signedIn(({ fields, world, user }) => {
    demand(!jobOf(world, user), '您已入驻，无需重复申请')
    // Status 0 means that a timer is still running, so a second application is refused. After a
    // refusal the status is -1, which passes here, and the user may apply again.
    demand(applicationsOf(world).get(user.id)?.status !== 0, '申请正在审核中，请耐心等待')
    const name = readName(fields)
    const tradeId = fields.number('region_id')
    // 'company.store_info' looks the trade up without a fallback, so an unknown id must not get
    // past this check.
    demand(trades.some(({ id }) => id === tradeId), '请选择店铺分类')
    const contact = readContact(fields)
    demand(fields.list('license').length, '请上传营业执照')
    applicationsOf(world).set(user.id, { status: 0, status_msg: '' })
    // The decision falls after reviewTime and uses the name, contact and trade read at the time of
    // applying. An empty objection means approval: the status becomes 1 and the company is
    // founded. Otherwise the objection is kept as status_msg for the user to read.
    world.after(reviewTime, () => {
      const status_msg = objectionTo(name)
      applicationsOf(world).set(user.id, { status: status_msg ? -1 : 1, status_msg })
      if (status_msg) return
      user.companyId = foundCompany(world, name, { ...contact, ownerId: user.id, tradeId, describe: '', introduction: '' }).company.id
    })
    return ok(null, '申请成功')
  }),

  'company.store_info': forSeller({}, ({ office, account }) => {
    const { company, realname, phone, address, describe, introduction } = office
    // The area is one text with hyphens, so "a-b-c" gives province a, city b and district c. Parts
    // that are not there become empty texts.
    const [province_name = '', city_name = '', area_name = ''] = office.area.split('-')
    return ok({
      id: company.id,
      name: company.name,
      logo: logoOf(company),
      store_uid: office.ownerId,
      sub_name: account ? postOf(account).name : '',
      sub_nickname: account?.nickname ?? '',
      company_type: '企业店铺',
      company_bond: Number(company.id in profiles),
      region_name: trades.find(({ id }) => id === office.tradeId)!.name,
      is_reminder: Number(office.isReminded),
      realname,
      phone,
      province_name,
      city_name,
      area_name,
      address,
      describe,
      introduction,
    })
  }),

  'company.auth': forSeller({ names: 'store_id' }, ({ rights }) =>
    ok(Object.fromEntries(allRights.map(right => [right, rights.includes(right)]))),
  ),

  'company.apply_save': forSeller({ names: 'id', right: 'mine' }, ({ fields, office }) => {
    if (fields.has('name')) office.company.name = readName(fields)
    // A contact is replaced as a whole: whoever sends realname must send phone, area and address
    // too.
    if (fields.has('realname')) Object.assign(office, readContact(fields))
    // An empty logo leaves the old one in place, whereas the two texts below can be emptied, since
    // for them it is enough that the field was sent.
    if (fields.text('logo')) office.company.logo = fields.text('logo')
    for (const name of ['describe', 'introduction'] as const) if (fields.has(name)) office[name] = fields.text(name)
    return ok(null, '保存成功')
  }),

  'company.apply_save_reminder': forSeller({ names: 'store_id' }, ({ office }) => {
    // The call carries no wanted state, so sending it twice brings back the first one. The flag is
    // read when an order is paid.
    office.isReminded = !office.isReminded
    return ok(null, office.isReminded ? '已开启新订单通知' : '已关闭新订单通知')
  }),

  'company.dispatch_list': forSeller({ names: 'company_id' }, () => ok(templates.map(({ id, name }) => ({ id, name })))),

  'company.statistics': forSeller({ names: 'store_id' }, ({ world, office }) => {
    const bills = billsOf(world, office)
    const today = startOfDay(world.now())
    const takingsOn = (start: number) => total(bills.filter(({ order }) => startOfDay(order.paidAt!) === start), takingsOf)
    // Counts people, not visits: a user who came three times that day adds one.
    const visitorsOn = (start: number) => new Set(office.visits.filter(({ time }) => startOfDay(time) === start).map(({ userId }) => userId)).size
    return ok({
      today_pay_amount: takingsOn(today),
      yesterday_pay_amount: takingsOn(today - day),
      today_view: visitorsOn(today),
      yesterday_view: visitorsOn(today - day),
      total_order_count: bills.length,
      total_pay_amount: total(bills, takingsOf),
    })
  }),

  'company.reconciliation_center': forSeller({ names: 'id', right: 'check_center' }, ({ fields, world, office }) => {
    // Builds the beginning of a date: year 2024 and month 3 give "2024-03". Parts that are missing
    // or zero drop out, and with none left the text is empty, which matches all bills. This relies
    // on timeText starting with year, month and day in the same form.
    const period = ['year', 'month', 'day'].map(name => fields.number(name)).filter(Boolean).map(part => String(part).padStart(2, '0')).join('-')
    const income = (bill: Bill): number => incomeOf(bill)
    const settled = billsOf(world, office).filter(({ isSettled }) => isSettled)
    const isInPeriod = ({ order }: Bill): boolean => timeText(order.paidAt!).startsWith(period)
    // total_fee is what the buyer paid for the company's lines, shouru_num what the company gets,
    // with refunded lines at zero. paytime is the moment of settling, so it lies timeToSettle
    // after the payment.
    const rows = billsOf(world, office).filter(isInPeriod).map(bill => ({
      id: bill.id,
      order_sn: bill.order.order_sn,
      check_status: Number(bill.isSettled),
      total_fee: inYuan(takingsOf(bill)),
      shouru_num: inYuan(income(bill)),
      paytime: timeText(bill.order.paidAt! + timeToSettle),
    }))
    // settled and settled_num cover all settled bills whatever the period; only aetotal is limited
    // to it.
    const info = { settled: settled.length, settled_num: total(settled, income), aetotal: total(settled.filter(isInPeriod), income) }
    return ok({ info, list: pageOf(rows, fields) })
  }),
}
