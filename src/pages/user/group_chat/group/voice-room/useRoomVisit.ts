import { onScopeDispose, reactive, ref } from 'vue'
import { useNextStep } from '@/composables/useNextStep'
import { sendChatFrame } from '@/kavero/shell/chat'
import { getStorage } from '@/runtime/device/storage'
import { usePage } from '@/runtime/stack/page-events'
import { voiceRoomPlugin } from '@/runtime/stand-ins/voice-room'
import { visitRoom, type RoomOrder, type RoomVisit, type Sound, type StartOutcome } from './room-steps'

const usualHeartTime = 20

const plugin = voiceRoomPlugin(sendChatFrame)

/** A phone is in one room at most, and that belongs to one page. */
let holder: { isHost: boolean; leave(): void } | undefined

function failureText(outcome: StartOutcome, isHost: boolean): string {
  if (outcome === 'unavailable') return '空中课堂暂不可用'
  if (outcome === 'no-microphone') return '无法使用麦克风，空中课堂未开启'
  return isHost ? '空中课堂开启失败，请重试' : '未能加入空中课堂'
}

/** The page's stay in a voice room, from the first step until it is left, at the latest with the page. */
export function useRoomVisit() {
  const page = usePage()
  const next = useNextStep()
  const stage = ref<'idle' | 'starting' | 'running'>('idle')
  /** As the plug-in has confirmed it. */
  const isMuted = reactive({ microphone: false, speaker: false })
  let visit: RoomVisit | undefined
  let heartbeat: ReturnType<typeof setInterval> | undefined

  function leave(): void {
    if (!visit) return
    clearInterval(heartbeat)
    void visit.leave()
    visit = holder = undefined
    stage.value = 'idle'
  }

  function startHeartbeat({ list_id, room_id, credentials }: RoomOrder): void {
    const message = { room_id, user_id: String(getStorage('userInfo')?.user_id ?? ''), list_id }
    const beat = () => sendChatFrame({ identify: 'chat', type: 'chat_room', message })
    beat()
    heartbeat = setInterval(beat, (Number(credentials.heart_time) || usualHeartTime) * 1000)
  }

  /** A host keeps their room; a listener's gives way to the page in front. */
  const mayEnter = (): boolean => !holder || (!holder.isHost && (page.isInFront() || visit !== undefined))

  async function enter(order: RoomOrder): Promise<StartOutcome | undefined> {
    if (!mayEnter()) return
    holder?.leave()
    holder = { isHost: order.isHost, leave }
    stage.value = 'starting'
    if (order.isHost) isMuted.microphone = isMuted.speaker = false
    if (order.isHost) startHeartbeat(order)
    const own = (visit = visitRoom(plugin, order, (sound, isMute) => (isMuted[sound] = isMute)))
    const outcome = await own.started.catch(() => 'failed' as const)
    if (own !== visit) return
    if (outcome === 'running') stage.value = 'running'
    else {
      leave()
      next.say(failureText(outcome, order.isHost))
    }
    return outcome
  }

  async function toggleMute(sound: Sound): Promise<void> {
    if (!(await visit?.mute(sound, !isMuted[sound]))) next.say('操作失败，请重试')
  }

  onScopeDispose(leave)
  return { stage, isMuted, mayEnter, enter, leave, toggleMute }
}
