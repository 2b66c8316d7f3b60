import { createStandIn } from './stand-in-voice-room'
import { hasStandIns } from './stand-ins'
import type { Operation, VoiceRoomPlugin } from './voice-room-plugin'

const notAvailable: Operation<unknown> = (_, callback) => callback({ status: false })

/**
 * The plug-in that carries a voice room's sound. It is a closed kit for phone shells: where its stand-in is switched off,
 * every operation fails, beginning with `init`. The stand-in sets up its calls through the chat gateway.
 */
export function voiceRoomPlugin(sendToGateway: (frame: object) => boolean): VoiceRoomPlugin {
  if (hasStandIns()) return createStandIn(sendToGateway)
  return {
    init: notAvailable,
    setVoiceRoomListener: notAvailable,
    login: notAvailable,
    createRoom: notAvailable,
    startMicrophone: notAvailable,
    enterRoom: notAvailable,
    exitRoom: notAvailable,
    destroyRoom: notAvailable,
    muteLocalAudio: notAvailable,
    muteRemoteAudio: notAvailable,
  }
}
