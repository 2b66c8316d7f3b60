import type { Right } from '../../src/records/company.ts'
import { Refused, signedIn, type SignedInCall } from '../answer.ts'
import type { User } from '../people/users.ts'
import { categories } from '../shop/data/categories.ts'
import type { Company } from '../shop/data/companies.ts'
import { shopOf } from '../shop/state.ts'
import { defineState, type World } from '../world.ts'
import { allRights, posts, profiles, rightNames, type Profile } from './data/offices.ts'

/** One of a shop's own categories. */
export interface Shelf {
  id: number
  /** 0 on the first level. */
  pid: number
  name: string
  weigh: number
}

/** Whoever has this mobile number in the app works for the company. Its password is for a computer's back office, and isn't kept here. */
export interface SubAccount {
  id: number
  username: string
  nickname: string
  mobile: string
  postId: number
}

/** All that belongs to a company beside what buyers see of it. */
export interface Office extends Profile {
  company: Company
  isReminded: boolean
  shelves: Shelf[]
  staff: SubAccount[]
  visits: { userId: number; time: number }[]
}

/** A company begins with a shelf for each of the platform's categories that it has goods in. */
export const firstShelfId = (companyId: number, categoryId: number): number => companyId * 1_000_000 + categoryId

export function shelvesFor(companyId: number, categoryIds: number[]): Shelf[] {
  const isUsed = ({ id }: { id: number }): boolean => categoryIds.some(used => String(used).startsWith(String(id)))
  return categories.filter(isUsed).flatMap(first => {
    const id = firstShelfId(companyId, first.id)
    const below = first.children.filter(isUsed).map(second => ({ id: firstShelfId(companyId, second.id), pid: id, name: second.name, weigh: 0 }))
    return [{ id, pid: 0, name: first.name, weigh: 0 }, ...below]
  })
}

const emptyOffice = (company: Company, profile: Profile): Office => ({
  ...profile,
  company,
  isReminded: false,
  shelves: [],
  staff: [],
  visits: [],
})

export const officesOf = defineState((world): Office[] => {
  const { companies, goods } = shopOf(world)
  return companies.map(company => ({
    ...emptyOffice(company, profiles[company.id]!),
    shelves: shelvesFor(company.id, goods.filter(({ companyId }) => companyId === company.id).map(({ categoryId }) => categoryId)),
    staff: company.id === 4 ? [{ id: 71, username: 'nuanyu01', nickname: '周墨', mobile: '13500000124', postId: 3 }] : [],
  }))
})

export const findOffice = (world: World, companyId: number): Office | undefined =>
  officesOf(world).find(({ company }) => company.id === companyId)

export function foundCompany(world: World, name: string, profile: Profile): Office {
  const offices = officesOf(world)
  const company = { id: offices.length + 1, name, logisticsGrade: '5.0' }
  shopOf(world).companies.push(company)
  offices.push(emptyOffice(company, profile))
  return offices.at(-1)!
}

export const postOf = ({ postId }: SubAccount) => posts.find(({ id }) => id === postId)!

export interface Job {
  office: Office
  /** Missing for the owner. */
  account?: SubAccount
  rights: Right[]
}

export function jobOf(world: World, user: User): Job | undefined {
  const own = officesOf(world).find(({ ownerId }) => ownerId === user.id)
  if (own) return { office: own, rights: allRights }
  for (const office of officesOf(world)) {
    const account = office.staff.find(({ mobile }) => mobile === user.mobile)
    if (account) return { office, account, rights: postOf(account).rights }
  }
  return undefined
}

/** Refuses the whole call unless the condition holds. */
export function demand(condition: unknown, refusal: string): asserts condition {
  if (!condition) throw new Refused(refusal)
}

export const demandRight = ({ rights }: Job, right: Right): void => demand(rights.includes(right), `您没有“${rightNames[right]}”权限`)

export type SellerCall = SignedInCall & Job

/** An answer for a company's own people. `names` is the field in which the key names the company: it can't be another one. */
export const forSeller = <Result>({ names, right }: { names?: string; right?: Right }, answer: (call: SellerCall) => Result) =>
  signedIn(call => {
    const job = jobOf(call.world, call.user)
    demand(job, '您还没有入驻企业店铺')
    const named = names ? call.fields.text(names) : ''
    demand(!named || named === String(job.office.company.id), '无权操作该店铺')
    if (right) demandRight(job, right)
    return answer({ ...call, ...job })
  })

/** The heavier first. */
export const shelvesBelow = ({ shelves }: Office, pid: number): Shelf[] =>
  shelves.filter(shelf => shelf.pid === pid).sort((one, other) => other.weigh - one.weigh)

export const isMobile = (text: string): boolean => /^1[3-9]\d{9}$/.test(text)

/** How long the platform takes to look at a goods or at an application, in seconds. */
export const reviewTime = 60

/** Why the platform turns a name down; nothing when it doesn't. */
export const objectionTo = (name: string): string => (/最好|第一|全网/.test(name) ? '名称含有“最好”“第一”等绝对化用语，请修改后重新提交' : '')
