/*
 * Lets a group's owner open and end a voice room and its members join and leave, while the gateway
 * carries their call signals. A user first gets a signature from `get_sign`; the plug-in's
 * controls then find the user again by that signature and name. Socket frames bring the signals
 * and the host's heartbeats, which keep a room alive. All of it works on the live rooms and
 * signatures kept in the world.
 */
import { Fields, ok, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../answer.ts'
import { gatewayOf } from '../chat/gateway.ts'
import { seatedInGroup } from '../chat/groups.ts'
import { frameArrived } from '../chat/socket.ts'
import type { Domain } from '../domain.ts'
import type { World } from '../world.ts'
import { endRoom, heartTime, hostOf, isMember, noteHeartbeat, openRoom, pluginName, roomIdOf, roomsOf, signOf } from './rooms.ts'

const appId = 1400

/**
 * Goes by the group in which the caller is seated, not by a room id from the request.
 */
const liveRoom = (call: SignedInCall) => roomsOf(call.world).live.get(roomIdOf(seatedInGroup(call).conversation))

const answers: Answers = {
  'imchat.get_sign': signedIn(call => {
    const group = seatedInGroup(call).conversation
    const room = liveRoom(call)
    // The host of a running room comes before the group's owner. Without either it is 0, so that
    // `open_room_id` is 0 as well.
    const hostId = room?.hostId ?? hostOf(group) ?? 0
    return ok({
      heart_time: heartTime,
      open_room_id: hostId === call.user.id ? roomIdOf(group) : 0,
      room_id: room?.id ?? '',
      sign: signOf(call.world, call.user.id),
      username: pluginName(call.user.id),
      app_id: appId,
      open_username: pluginName(hostId),
    })
  }),
  'imchat.create_room': signedIn(call => {
    const group = seatedInGroup(call, ['owner']).conversation
    // A group has one fixed room id, 100000 plus its own: group 5 can open only room 100005.
    if (call.fields.number('room_id') !== roomIdOf(group)) return refuse('房间不存在')
    if (call.fields.text('type') === 'create') openRoom(call.world, group, call.user.id)
    return ok(null)
  }),
  'imchat.destroy_room': signedIn(call => {
    const room = liveRoom(call)
    // Covers two cases at once: without a live room the left side is undefined, which equals no
    // user's id.
    if (room?.hostId !== call.user.id) return refuse('房间不存在')
    if (call.fields.text('type') === 'end') endRoom(call.world, room)
    return ok(null)
  }),
  'imchat.in_room': signedIn(call => (liveRoom(call)?.listeners.add(call.user.id) ? ok(null) : refuse('房间不存在'))),
  'imchat.out_room': signedIn(call => ok(liveRoom(call)?.listeners.delete(call.user.id) ?? false)),
  'common.debug': () => ok(null),
}

/** Whose signature the plug-in's stand-in shows. */
function signer(world: World, fields: Fields): number {
  // The signature and the name must belong to the same user.
  const isShown = ([userId, sign]: [number, string]) => sign === fields.text('userSig') && pluginName(userId) === fields.text('userId')
  const found = [...roomsOf(world).signs].find(isShown)
  if (!found) throw new Refused('签名无效')
  return found[0]
}

/** The gateway is the go-between of the calls: a member's signal goes to the host, the host's answer to the member who called. */
function passSignal(world: World, senderId: number, frame: Fields): void {
  const room = roomsOf(world).live.get(frame.number('room_id'))
  if (!room || !isMember(world, room, senderId)) return
  // A copy, to which the listener is added below. A frame without a signal gives an empty object.
  const signal: { listener?: string } = { ...(frame.value('signal') as object) }
  // A member's own id replaces any `listener` in the signal. So when member 12 calls, the host
  // sees "12", and an answer naming "12" goes back to 12.
  const [to, listener] = senderId === room.hostId ? [Number(signal.listener), signal.listener] : [room.hostId, String(senderId)]
  const data = { room_id: room.id, signal: { ...signal, listener } }
  gatewayOf(world).push(to, { code: 1, type: 'voice_signal', msg_type: 'chat_group', data })
}

frameArrived.on((world, { user, frame }) => {
  if (frame.text('type') === 'voice_signal') passSignal(world, user.id, frame)
  if (frame.text('type') !== 'chat_room') return
  const room = roomsOf(world).live.get(new Fields({ ...(frame.value('message') as object) }).number('room_id'))
  // Only the host's frames count. After 30 seconds without one, the timer set here ends the room.
  if (room?.hostId === user.id) noteHeartbeat(world, room)
})

/** The groups' voice rooms, and the server of the plug-in that carries them. */
export const rooms: Domain = {
  answers: [answers],
  controls: {
    'voice/login': ({ world, fields }) => ok({ userId: signer(world, fields) }),
    'voice/enter'({ world, fields }) {
      // An unknown room is refused before the signature is looked at; a wrong signature makes
      // `signer` throw.
      const room = roomsOf(world).live.get(fields.number('roomId'))
      return room && isMember(world, room, signer(world, fields)) ? ok({ host: pluginName(room.hostId) }) : refuse('房间不存在')
    },
    'voice/rooms': ({ world }) => ok([...roomsOf(world).live.values()].map(room => [room.groupId, [...room.listeners].sort()])),
  },
}
