import { VOICE_ROOM_COVER } from '@/config'
import { $http, unasked } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'
import type { VoiceCredentials } from '@/records/voice-room'
import type { Operation, VoiceRoomPlugin } from '@/runtime/stand-ins/voice-room-plugin'

export interface RoomOrder {
  list_id: string
  room_id: ServerNumber
  credentials: VoiceCredentials
  isHost: boolean
  /** The host's microphone, or the listener's speaker, is off from the start. */
  beginsMuted: boolean
}

/** 'left': the room was left before its start was through. */
export type StartOutcome = 'running' | 'unavailable' | 'no-microphone' | 'failed' | 'left'

export type Sound = 'microphone' | 'speaker'

export interface RoomVisit {
  started: Promise<StartOutcome>
  /** True once the plug-in has confirmed it. */
  mute(sound: Sound, isMute: boolean): Promise<boolean>
  /** Undoes whatever the start has done so far. */
  leave(): Promise<void>
}

type Step = [run: () => Promise<boolean>, failure?: StartOutcome]
type RoomKey = `imchat.${'create' | 'destroy' | 'in' | 'out'}_room` | 'common.debug'

const roomParam = { roomName: '房间1', seatCount: 7, needRequest: false, coverUrl: VOICE_ROOM_COVER }

const ask = <Parameters>(operation: Operation<Parameters>, parameters: Parameters): Promise<boolean> =>
  new Promise(resolve => operation(parameters, ({ status }) => resolve(status)))

const post = async (key: RoomKey, fields: object): Promise<boolean> => (await unasked(() => $http(key, fields, '', false))).code === 1

/** The phone has one plug-in, so each start and each end waits for the one before it, whichever page it comes from. */
let latest: Promise<unknown> = Promise.resolve()

function inTurn<Result>(steps: () => Promise<Result>): Promise<Result> {
  const turn = latest.then(steps)
  latest = turn.catch(() => {})
  return turn
}

/** Takes the plug-in into a room, step by step, and tells the server. `muted` hears of each change that the plug-in confirms. */
export function visitRoom(plugin: VoiceRoomPlugin, order: RoomOrder, muted?: (sound: Sound, isMute: boolean) => void): RoomVisit {
  const { list_id, room_id, credentials, isHost, beginsMuted } = order
  const ownSound = isHost ? 'microphone' : 'speaker'
  const room = { list_id, room_id }
  let isInside = false
  let hasLeft = false

  async function mute(sound: Sound, isMute: boolean): Promise<boolean> {
    const isConfirmed = await (sound === 'microphone'
      ? ask(plugin.muteLocalAudio, { isMute })
      : ask(plugin.muteRemoteAudio, { userId: credentials.open_username, isMute }))
    if (isConfirmed && !hasLeft) muted?.(sound, isMute)
    return isConfirmed
  }

  async function createRoom(): Promise<boolean> {
    try {
      return (isInside = await ask(plugin.createRoom, { roomId: room_id, roomParam }))
    } catch (error) {
      console.warn('发生一个错误:', error)
      void post('common.debug', { info: String(error) })
      return false
    }
  }

  const muteAtStart: Step[] = beginsMuted ? [[() => mute(ownSound, true)]] : []
  const signIn: Step[] = [
    [() => ask(plugin.init, {}), 'unavailable'],
    [() => ask(plugin.setVoiceRoomListener, {})],
    [() => ask(plugin.login, { sdkAppId: credentials.app_id, userId: credentials.username, userSig: credentials.sign })],
  ]
  const hostCreation: Step[] = [
    [() => post('imchat.create_room', { ...room, type: 'check' })],
    [createRoom],
    ...muteAtStart,
    [() => ask(plugin.startMicrophone, {}), 'no-microphone'],
    [() => post('imchat.create_room', { ...room, type: 'create' })],
  ]
  const listenerEntry: Step[] = [
    [async () => (isInside = await ask(plugin.enterRoom, { roomId: room_id }))],
    ...muteAtStart,
    [() => post('imchat.in_room', room).then(() => true)],
  ]

  async function start(): Promise<StartOutcome> {
    for (const [run, failure = 'failed'] of [...signIn, ...(isHost ? hostCreation : listenerEntry)]) {
      if (hasLeft) return 'left'
      if (!(await run()) && !hasLeft) return failure
    }
    return hasLeft ? 'left' : 'running'
  }

  /** No answer of the server keeps a microphone open. */
  async function hostEnd(): Promise<void> {
    await post('imchat.destroy_room', { ...room, type: 'check' })
    await ask(plugin.destroyRoom, {})
    await post('imchat.destroy_room', { ...room, type: 'end' })
  }

  async function listenerExit(): Promise<void> {
    if (await ask(plugin.exitRoom, {})) await post('imchat.out_room', room)
  }

  async function leave(): Promise<void> {
    if (hasLeft) return
    hasLeft = true
    // Silence doesn't wait for its turn.
    if (isInside) void mute(ownSound, true)
    await inTurn(async () => isInside && (isHost ? hostEnd() : listenerExit()))
  }

  return { started: inTurn(start), mute, leave }
}
