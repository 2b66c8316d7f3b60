/*
 * Turns the plug-in's callback operations into browser calls. `login` keeps the credentials that
 * `createRoom` requires and `enterRoom` passes on; the room is then held as either `hosting` or
 * `listening`. Signals go out through the gateway and come back over the "chat_group" bus event.
 */
import type { ServerNumber } from '@/records/reply'
import { listen } from '../device/bus'
import { callOutside } from './stand-ins'
import { broadcast, tuneIn, type Signal } from './voice-calls'
import type { Operation, VoiceRoomPlugin } from './voice-room-plugin'

/** Succeeds unless the action throws or answers false. */
const operation =
  <Parameters>(act: (parameters: Parameters) => unknown): Operation<Parameters> =>
  async (parameters, callback) => {
    // The inner async function makes a synchronous throw a rejection too, so both end as false.
    // Undefined counts as success, as with `leave`.
    const outcome = await (async () => act(parameters))().catch(() => false)
    callback({ status: outcome !== false })
  }

/** Acts the voice-room plug-in with the browser's own real-time audio. The sample server checks who may sign in and enter. */
export function createStandIn(sendToGateway: (frame: object) => boolean): VoiceRoomPlugin {
  let session: object | undefined
  let hosting: ReturnType<typeof broadcast> | undefined
  let listening: ReturnType<typeof tuneIn> | undefined
  let hostId: string | undefined
  let stopSignals: (() => void) | undefined

  // Leaves `session` alone, so the next room needs no new login.
  function leave(): void {
    hosting?.end()
    listening?.end()
    stopSignals?.()
    hosting = listening = undefined
  }

  // Runs before the new `broadcast` or `tuneIn` exists, so `leave` ends only the former room. Ids
  // are compared as text: 7 matches "7".
  function signalsOf(room_id: ServerNumber): (signal: Signal) => void {
    leave()
    stopSignals = listen('chat_group', ({ type, data }) => {
      if (type === 'voice_signal' && String(data?.room_id) === String(room_id)) (hosting ?? listening)?.take(data!.signal as Signal)
    })
    return signal => sendToGateway({ identify: 'chat', type: 'voice_signal', room_id, signal })
  }

  return {
    init: operation(() => typeof RTCPeerConnection === 'function'),
    setVoiceRoomListener: operation(() => true),
    login: operation(async credentials => {
      // A refused login also drops an earlier session, after which `createRoom` fails.
      session = (await callOutside('voice/login', credentials)) ? credentials : undefined
      return session !== undefined
    }),
    createRoom: operation(({ roomId }) => session !== undefined && (hosting = broadcast(signalsOf(roomId)))),
    startMicrophone: operation(() => hosting?.startMicrophone() ?? false),
    enterRoom: operation(async ({ roomId }) => {
      hostId = (await callOutside<{ host: string }>('voice/enter', { ...session, roomId }))?.host
      return hostId !== undefined && (listening = tuneIn(signalsOf(roomId)))
    }),
    exitRoom: operation(leave),
    destroyRoom: operation(leave),
    muteLocalAudio: operation(({ isMute }) => hosting !== undefined && hosting.mute(isMute)),
    // A host hears nobody, with the speaker on or off.
    muteRemoteAudio: operation(({ userId, isMute }) => (listening ? userId === hostId && listening.mute(isMute) : hosting !== undefined)),
  }
}
