/** In what a conversation of two and that of a group differ. */
export interface ConversationKind {
  event: 'chat_one' | 'chat_group'
  /** The `type` of what is sent. */
  type: 0 | 1
  isGroup: boolean
  /** Own messages that come over the gateway, as from another phone, are shown. */
  takesOwnFrames: boolean
  /** Without it the server chooses. */
  pageSize?: number
  /** Pixels from the top of the screen at which the newest record of an older page comes to stand. Without it the view stays. */
  olderPageAt?: number
  /** In seconds. */
  shortestVoice: number
  /** Unheard voice messages follow a tapped one even when that one was heard before. */
  playsOnAfterHeard: boolean
  /** A message is named by its id where it has one, else always by its uuid. */
  selectsById: boolean
  keepsPictures: boolean
  /** The server's own lines may have a time above them too. */
  datesServerLines: boolean
  ownRecallLine(username: string): string
  recallLine(name: string): string
}

export const oneToOne: ConversationKind = {
  event: 'chat_one',
  type: 0,
  isGroup: false,
  takesOwnFrames: true,
  olderPageAt: 80,
  shortestVoice: 2,
  playsOnAfterHeard: true,
  selectsById: true,
  keepsPictures: false,
  datesServerLines: false,
  ownRecallLine: username => `${username}撤回了一条消息`,
  recallLine: () => '对方撤回了一条消息',
}

export const inGroup: ConversationKind = {
  event: 'chat_group',
  type: 1,
  isGroup: true,
  takesOwnFrames: false,
  pageSize: 50,
  shortestVoice: 1,
  playsOnAfterHeard: false,
  selectsById: false,
  keepsPictures: true,
  datesServerLines: true,
  ownRecallLine: () => '您撤回了一条消息',
  recallLine: name => `${name}撤回了一条消息`,
}
