import type { ApiKey } from '../src/kavero/request/catalogue.ts'
import type { ApiReply } from '../src/records/reply.ts'
import type { DataOf } from './answer.ts'

/** Somebody who calls the sample server without a phone. */
export interface Caller {
  /** The whole reply, whatever its code. */
  ask<Key extends ApiKey>(key: Key, fields?: object): Promise<ApiReply<DataOf<Key>>>
  /** The data of a call that must succeed. */
  call<Key extends ApiKey>(key: Key, fields?: object): Promise<DataOf<Key>>
}

export function callerOver(send: (key: ApiKey, fields: object) => Promise<ApiReply>): Caller {
  const ask = <Key extends ApiKey>(key: Key, fields: object = {}) => send(key, fields) as Promise<ApiReply<DataOf<Key>>>
  return {
    ask,
    async call(key, fields) {
      const { code, msg, data } = await ask(key, fields)
      if (code !== 1) throw new Error(`${key} was answered with ${code}: ${msg}`)
      return data
    },
  }
}
