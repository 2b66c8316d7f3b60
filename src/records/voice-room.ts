import type { ServerNumber } from './reply'

/** What a member needs for the voice room of one group. */
export interface VoiceCredentials {
  /** Seconds between the host's heartbeats. */
  heart_time?: ServerNumber
  /** The room that this user may host; 0 or nothing for everybody else. */
  open_room_id?: ServerNumber
  /** The room that is live now. */
  room_id?: ServerNumber
  /** Signature, user id and application id for the plug-in. */
  sign: string
  username: string
  app_id: ServerNumber
  /** The host's user id in the plug-in. */
  open_username: string
}

declare module './reply' {
  interface Replies {
    'imchat.get_sign': VoiceCredentials
    'imchat.create_room': unknown
    'imchat.destroy_room': unknown
    'imchat.in_room': unknown
    'imchat.out_room': unknown
    'common.debug': unknown
  }
}
