import { beforeEach, expect, it, vi } from 'vitest'
import { voiceRoomPlugin } from '@/runtime/stand-ins/voice-room'
import type { Operation, VoiceRoomPlugin } from '@/runtime/stand-ins/voice-room-plugin'
import { visitRoom, type RoomOrder } from './room-steps'

/**
 * Hoisted because Vitest moves vi.mock above the imports, and its factory needs this array.
 */
const steps = vi.hoisted((): string[] => [])

vi.mock('@/kavero/request', () => ({
  unasked: (call: () => unknown) => call(),
  // The type is joined to the key, as in 'imchat.create_room check'; a call without one leaves
  // just the key after trimming.
  $http: async (key: string, { type = '' }) => (steps.push(`${key} ${type}`.trim()), { code: 1 }),
}))

const credentials = { sign: 's', username: 'me', app_id: 1, open_username: 'host' }
const order = (more: Partial<RoomOrder> = {}): RoomOrder => ({ list_id: '42', room_id: 7, credentials, isHost: true, beginsMuted: false, ...more })
const signIn = ['init', 'setVoiceRoomListener', 'login']

/** Notes each operation once it has answered, and lets it succeed. */
function willingPlugin(own: Partial<VoiceRoomPlugin> = {}): VoiceRoomPlugin {
  const succeed = (name: string): Operation => (_, callback) => queueMicrotask(() => (steps.push(name), callback({ status: true })))
  // Operations passed in `own` come first and note nothing by themselves, so they are absent from
  // the expected steps.
  return new Proxy(own, { get: (_, name: keyof VoiceRoomPlugin) => own[name] ?? succeed(name) }) as VoiceRoomPlugin
}

// Emptied in place, since the mocks keep hold of this same array.
beforeEach(() => void steps.splice(0))

it('a host who did not ask for the room is muted before the microphone opens', async () => {
  expect(await visitRoom(willingPlugin(), order({ beginsMuted: true })).started).toBe('running')
  expect(steps).toEqual([...signIn, 'imchat.create_room check', 'createRoom', 'muteLocalAudio', 'startMicrophone', 'imchat.create_room create'])
})

it('a room that is left while the phone still asks for the microphone is never announced', async () => {
  let allow: (() => void) | undefined
  // The callback is held back, which keeps the start waiting at the microphone until the test
  // allows it.
  const visit = visitRoom(willingPlugin({ startMicrophone: (_, callback) => (allow = () => callback({ status: true })) }), order())
  await vi.waitUntil(() => allow)
  // Drops the steps of the start, so that only what follows the leaving is compared.
  steps.splice(0)
  const left = visit.leave()
  allow!()
  await left
  expect(await visit.started).toBe('left')
  // No 'imchat.create_room create' appears, although the microphone was allowed in the end.
  expect(steps).toEqual(['muteLocalAudio', 'imchat.destroy_room check', 'destroyRoom', 'imchat.destroy_room end'])
})

it('a plug-in that throws fails the start, and the server hears why', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const createRoom = (): never => {
    throw new Error('no seat')
  }
  expect(await visitRoom(willingPlugin({ createRoom }), order()).started).toBe('failed')
  expect(steps.at(-1)).toBe('common.debug')
})

it('with a real server the plug-in is not available, and no room is announced', async () => {
  expect(await visitRoom(voiceRoomPlugin(() => true), order()).started).toBe('unavailable')
  expect(steps).toEqual([])
})
