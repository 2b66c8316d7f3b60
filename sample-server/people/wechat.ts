import { randomUUID } from 'node:crypto'
import { defineState } from '../world.ts'
import { avatarOf, type User } from './users.ts'

/** The WeChat account that the visitor's phone is signed in to, and the user of the shop whom it belongs to. */
export class Wechat {
  readonly person = { nickname: '小满', headimgurl: avatarOf('xiaoman') }
  /** What WeChat encrypts for the server. The sample hands it over as it is. */
  readonly mobile = '13600136888'
  readonly sessionKey = randomUUID()
  owner: User | null = null
  private readonly codes = new Set<string>()

  /** The person lets the shop know who they are. */
  allow(): string {
    const code = randomUUID()
    this.codes.add(code)
    return code
  }

  /** Each code is good once. */
  accepts(code: string): boolean {
    return this.codes.delete(code)
  }
}

export const wechatOf = defineState(() => new Wechat())
