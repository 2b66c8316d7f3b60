import { computed, onBeforeMount, reactive, ref, shallowRef } from 'vue'
import type { ChatTile } from '@/components/chat-composer/chat-composer.vue'
import { useEvent } from '@/composables/useEvent'
import { $http, unasked } from '@/kavero/request'
import type { LiveMessage } from '@/records/message'
import type { ServerNumber } from '@/records/reply'
import type { VoiceCredentials } from '@/records/voice-room'
import { isInForeground } from '@/runtime/device/app-events'
import { getStorage } from '@/runtime/device/storage'
import { showToast } from '@/runtime/screen/feedback'
import { onBackPress, onShow, usePage } from '@/runtime/stack/page-events'
import type { Conversation } from '../../conversation/useConversation'
import { useRoomVisit } from './useRoomVisit'

/** Undefined for all the ways in which the server says "no room". */
const roomId = (id?: ServerNumber): ServerNumber | undefined => (id && String(id) !== '0' ? id : undefined)

/** The voice room of a group's page: who hosts and who listens, the two questions, and the ways out of the page. */
export function useVoiceRoom({ list_id, composerMode, onLive, leave: toChatTab }: Conversation) {
  const page = usePage()
  const visit = useRoomVisit()
  const credentials = shallowRef<VoiceCredentials>()
  const open_room_id = computed(() => roomId(credentials.value?.open_room_id))
  const isHost = computed(() => open_room_id.value !== undefined)
  const unenableVoice = computed(() => visit.stage.value !== 'idle')
  const isHosting = (): boolean => unenableVoice.value && isHost.value
  const question = ref<'start' | 'close'>()
  /** The step that waits for the answer to the close question. */
  let afterClose: (() => unknown) | undefined
  /** The room that is live in the group, as far as the server has told. */
  const room_id = ref<ServerNumber>()
  /** The live room that the person knows this phone can't play: they aren't told again at each return. */
  let unplayable = ''
  /** Counts what makes an answer that is on its way out of date. */
  let changes = 0

  /** With both ids set, the host's role wins. Nobody's microphone opens without their own "立即开启". */
  async function enter({ isAsked = false } = {}): Promise<void> {
    const id = open_room_id.value ?? room_id.value
    if (!credentials.value || id === undefined || (String(id) === unplayable && !isAsked)) return
    const beginsMuted = isHost.value ? !isAsked : visit.isMuted.speaker
    const outcome = await visit.enter({ list_id, room_id: id, credentials: credentials.value, isHost: isHost.value, beginsMuted })
    if (outcome === 'unavailable' && page.isInFront() && isInForeground()) unplayable = String(id)
  }

  function dismiss(): void {
    question.value = afterClose = undefined
  }

  function leaveRoom(): void {
    changes++
    room_id.value = undefined
    unplayable = ''
    visit.leave()
    if (question.value === 'close') dismiss()
  }

  async function loadCredentials(): Promise<void> {
    const [asked, stage] = [++changes, visit.stage.value]
    const { code, data } = await $http('imchat.get_sign', { token: getStorage('token'), list_id })
    if (code !== 1 || !page.isOpen()) return
    const isFirst = !credentials.value
    if (isFirst || !unenableVoice.value) credentials.value = data
    if (isFirst) room_id.value ??= roomId(data.room_id)
    else if (asked !== changes) return
    else if (!roomId(data.room_id)) return void (stage !== 'starting' && leaveRoom())
    else if (!isHost.value) room_id.value = data.room_id
    if (room_id.value !== undefined && !unenableVoice.value && (isFirst || !isHost.value)) enter()
  }

  function takeFrame({ type, message }: LiveMessage): void {
    if (type === 'destroy_room') leaveRoom()
    if (type !== 'create_room' || isHosting()) return
    changes++
    room_id.value = roomId(message?.room_id)
    unplayable = ''
    if (composerMode.value !== 'voice') composerMode.value = 'text'
    enter()
  }

  function vocieRoomMethod(): void {
    if (unenableVoice.value || !visit.mayEnter()) showToast('空中课堂进行中，请勿重复点击')
    else question.value = 'start'
  }

  function voiceRoomStart(): void {
    if (question.value !== 'start') return
    dismiss()
    changes++
    enter({ isAsked: true })
  }

  function askToClose(step?: () => unknown): void {
    question.value = 'close'
    afterClose = step
  }

  function voiceRoomClose(): void {
    const step = afterClose
    leaveRoom()
    step?.()
  }

  onBeforeMount(loadCredentials)
  onLive(takeFrame)
  // A room may have begun or ended while the gateway was away.
  useEvent('chat_connected', () => void unasked(loadCredentials))
  onShow(() => room_id.value !== undefined && !isHost.value && !unenableVoice.value && enter())
  // The phone's button can't end a lesson by accident; who only found the room running goes to the chat tab.
  onBackPress(() => {
    if (unenableVoice.value && room_id.value !== undefined) void toChatTab()
    return unenableVoice.value
  })

  return reactive({
    stage: visit.stage,
    isMuted: visit.isMuted,
    toggleMute: visit.toggleMute,
    isHost,
    /** Also a host has one, who found the room running. */
    hasSpeaker: computed(() => room_id.value !== undefined),
    question,
    isDrawerOpen: computed(() => ['emoji', 'tools'].includes(composerMode.value)),
    tiles: computed((): ChatTile[] => (isHost.value ? [{ text: '空中课堂', icon: 'volume-o', hue: 'purple', choose: vocieRoomMethod }] : [])),
    /** Takes a step that leads away from the page; a host is asked to end the room first. */
    beforeLeaving: (step: () => unknown): unknown => (isHosting() ? askToClose(step) : step()),
    askToClose,
    dismiss,
    voiceRoomStart,
    voiceRoomClose,
  })
}

export type VoiceRoom = ReturnType<typeof useVoiceRoom>
