import { randomUUID } from 'node:crypto'
import { Chats } from './chats.ts'
import { addresses, type Address } from './data/addresses.ts'
import { seedComments } from './data/comments.ts'
import { seedGoods, type Goods } from './data/goods.ts'
import type { rechargeTiers } from './data/recharges.ts'
import { newcomer, users, type UserSeed } from './data/users.ts'
import { Gateway, type Frame } from './gateway.ts'
import type { Notice } from './notices.ts'
import type { Order, PickupPerson } from './orders.ts'
import { Payments } from './payments.ts'
import { addPastOrders } from './past-orders.ts'
import { SmsBox } from './sms.ts'
import { Uploads } from './uploads.ts'
import { Wechat } from './wechat.ts'

export interface User extends UserSeed {
  /** Missing: a drawn face. */
  avatar?: string
}

export interface CartEntry {
  id: number
  userId: number
  goodsId: number
  specId: number
  count: number
}

export interface UserCoupon {
  id: number
  userId: number
  couponId: number
  status: 'no_use' | 'used' | 'expired'
}

export interface Recharge {
  id: number
  userId: number
  tier: (typeof rechargeTiers)[number]
  withGift: boolean
  isPaid: boolean
}

/** One visitor's copy of everything the server keeps. It lives in memory and starts from the files in data/. */
export class World {
  readonly users: User[] = structuredClone(users)
  readonly goods: Goods[] = seedGoods()
  readonly comments = seedComments(this.goods)
  cart: CartEntry[] = [{ id: 51, userId: 7, goodsId: 25, specId: 9, count: 1 }]
  addresses: Address[] = structuredClone(addresses)
  readonly userCoupons: UserCoupon[] = [
    { id: 61, userId: 7, couponId: 1, status: 'no_use' },
    { id: 62, userId: 8, couponId: 1, status: 'used' },
  ]
  /** "user id-goods id", the latest last. */
  readonly favorites = new Set(['7-52', '7-6', '7-30'])
  /** The goods that people have looked at, in the same form. */
  readonly views = new Set(['7-40', '7-12', '7-23', '7-52', '7-30'])
  /** "user id-news id". Who has been here longer knows the welcome. */
  readonly readNews = new Set(['7-1', '8-1'])
  readonly sms = new SmsBox()
  readonly wechat = new Wechat()
  readonly uploads = new Uploads()
  readonly notices: Notice[] = []
  readonly payments = new Payments()
  readonly recharges: Recharge[] = []
  orders: Order[] = []
  readonly pickupPeople: PickupPerson[] = [{ id: 81, userId: 8, consignee: '李四', phone: '13900139000', is_default: 1 }]
  readonly gateway = new Gateway()
  readonly chats = new Chats(this)

  private readonly sessions = new Map<string, number>()
  private clockOffset = 0
  private lastId = 1000

  /** Unix seconds. Tests can set this clock ahead. */
  now(): number {
    return Math.floor(Date.now() / 1000) + this.clockOffset
  }

  advance(seconds: number): void {
    this.clockOffset += seconds
  }

  /** Sends a frame over the chat gateway to every phone on which the user is signed in. */
  push(userId: number, frame: Frame): void {
    this.gateway.push(userId, frame)
  }

  newId(): number {
    return ++this.lastId
  }

  addUser(details: Pick<User, 'username' | 'nickname' | 'password'> & Partial<User>): User {
    const id = this.newId()
    const user = { ...newcomer, mobile: '', inviteCode: `TV${id}`, ...details, id }
    this.users.push(user)
    return user
  }

  openSession(user: User): string {
    const token = randomUUID()
    this.sessions.set(token, user.id)
    return token
  }

  closeSession(token: string): void {
    this.sessions.delete(token)
  }

  userOfSession(token: string): User | null {
    const id = this.sessions.get(token)
    return this.users.find(user => user.id === id) ?? null
  }
}

const mostWorlds = 60
const defaultWorld = 'default'
const worlds = new Map<string, World>()

/** Who just looks around finds a life that is under way; a test begins with a clean sheet. */
function newWorld(name: string): World {
  const world = new World()
  if (name === defaultWorld) addPastOrders(world)
  return world
}

export function worldNamed(name = defaultWorld): World {
  const world = worlds.get(name) ?? newWorld(name)
  // Taking it out first keeps the map in order of last use.
  worlds.delete(name)
  worlds.set(name, world)
  if (worlds.size > mostWorlds) {
    const oldest = [...worlds.keys()].find(key => key !== defaultWorld)
    if (oldest !== undefined) worlds.delete(oldest)
  }
  return world
}

export function forgetWorld(name = defaultWorld): void {
  worlds.delete(name)
}
