import type { ServerNumber } from '@/records/reply'

export interface OperationResult {
  /** True: it has succeeded. */
  status: boolean
  /** Only on the later calls of the room's listener. */
  eventType?: string
}

export type Operation<Parameters = object> = (parameters: Parameters, callback: (result: OperationResult) => void) => void

export interface RoomParameters {
  roomName: string
  seatCount: number
  needRequest: boolean
  coverUrl: string
}

/** One host speaks, the others listen. A phone is in one room at most. */
export interface VoiceRoomPlugin {
  init: Operation
  setVoiceRoomListener: Operation
  login: Operation<{ sdkAppId: ServerNumber; userId: string; userSig: string }>
  /** May throw. */
  createRoom: Operation<{ roomId: ServerNumber; roomParam: RoomParameters }>
  startMicrophone: Operation
  enterRoom: Operation<{ roomId: ServerNumber }>
  exitRoom: Operation
  destroyRoom: Operation
  muteLocalAudio: Operation<{ isMute: boolean }>
  muteRemoteAudio: Operation<{ userId: string; isMute: boolean }>
}
