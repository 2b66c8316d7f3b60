import { userOfToken } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'
import { getStorage } from '@/runtime/device/storage'

/* What waits on the device is sent only in the name of whoever wrote it. */

let session: { token: string; owner: Promise<string | undefined> } | undefined

export const seemsSignedIn = (userId: ServerNumber): boolean =>
  Boolean(getStorage('token')) && String(userId) === String(getStorage('userInfo')?.id ?? '')

/** Whoever writes a message now is the one whose session this is: nobody has to be asked. */
export function noteWriter(userId: ServerNumber): void {
  const token = getStorage('token') ?? ''
  if (session?.token !== token && seemsSignedIn(userId)) session = { token, owner: Promise.resolve(String(userId)) }
}

async function askOwner(token: string): Promise<string | undefined> {
  const { code, data } = await userOfToken(token)
  if (code === 1) return String(data.id)
  if (session?.token === token) session = undefined
  return undefined
}

/** At a change of account the stored user lags behind the token, so the server is asked once. False when it doesn't tell. */
export async function isSignedInAs(userId: ServerNumber): Promise<boolean> {
  const token = getStorage('token') ?? ''
  if (!seemsSignedIn(userId)) return false
  if (session?.token !== token) session = { token, owner: askOwner(token) }
  return (await session.owner) === String(userId) && getStorage('token') === token
}
