/*
 * Accepts applications to run a pickup point and shows a user their latest one. An application is
 * stored as pending, and a timer later hands it to review(), which makes the applicant a keeper.
 */
import { ok, refuse, signedIn, type Answers } from '../../answer.ts'
import { districtAt } from '../../map/town.ts'
import { minute } from '../../time.ts'
import { centresOf, review } from '../centres.ts'

const timeToReview = 5 * minute

export const applicationAnswers: Answers = {
  'store.shopInfo': signedIn(({ world, user }) => ok(centresOf(world).applications.get(user.id) ?? null)),

  'store.apply': signedIn(({ fields, world, user }) => {
    const place = { longitude: fields.number('longitude'), latitude: fields.number('latitude') }
    const texts = {
      name: fields.text('name'),
      phone: fields.text('phone'),
      realname: fields.text('realname'),
      openhours: fields.text('openhours'),
      openweeks: fields.text('openweeks'),
      address: fields.text('address'),
    }
    const images = fields.list('images').map(String)
    // A longitude of 0 or NaN counts as not filled in.
    if (!Object.values(texts).every(Boolean) || !images.length || !place.longitude) return refuse('请完善表单')
    const { code, province, city, name } = districtAt(place)
    const region = { area_id: code, province_name: province, city_name: city, area_name: name }
    const application = { ...texts, ...place, ...region, images, status: '0', status_msg: '申请已收到，我们会尽快完成审核' }
    const { applications } = centresOf(world)
    applications.set(user.id, application)
    world.after(timeToReview, () => {
      // A newer application replaces the entry, and comparing identity stops the older timer from
      // approving it early. One sent at minute 0 and replaced at minute 3 is approved at minute 8,
      // not 5.
      if (applications.get(user.id) === application) review(world, user.id)
    })
    return ok(null, '申请已提交')
  }),
}
