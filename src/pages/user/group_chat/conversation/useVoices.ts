import { shallowRef, watch } from 'vue'
import { usePlayer } from '@/composables/usePlayer'
import { $http, unasked } from '@/kavero/request'
import { unsentMessage } from '@/kavero/shell/unsent'
import { sourceOf } from '@/runtime/device/files'
import { setStorage } from '@/runtime/device/storage'
import { hasBubble, isUnheard, type ChatEntry, type EntryOf } from './entries'
import type { Thread } from './thread'

type Voice = EntryOf<'voice'>

const fetchedAfresh = (url: string): string => `${url}${url.includes('?') ? '&' : '?'}_=${Math.random()}`

/** Plays a tapped voice message, and then the unheard ones after it. */
export function useVoices({ kind, list_id, timeline }: Thread, allPlayed: () => void) {
  const player = usePlayer()
  const playing = shallowRef<ChatEntry>()

  function stop(): void {
    playing.value = undefined
    player.stop()
  }

  async function markHeard({ id, uuid, msg }: Voice): Promise<void> {
    if (unsentMessage(uuid)) return
    const { code } = await unasked(() => $http('imchat.voice_read', id ? { list_id, msg_id: id } : { list_id, uuid }))
    if (code === 1) msg.is_voice_read = 1
  }

  /** False when it was stopped. A broken sound ends like a played one. */
  async function playOne(voice: Voice): Promise<boolean> {
    playing.value = voice
    const source = (voice.local && (await sourceOf(voice.local))) || fetchedAfresh(voice.msg.url)
    if (playing.value !== voice) return false
    const end = await player.play(source, () => void markHeard(voice))
    if (playing.value === voice) playing.value = undefined
    return end !== 'stopped'
  }

  /** While one plays, a tap on any of them only stops it. */
  async function tap(voice: Voice): Promise<void> {
    if (playing.value) return stop()
    const entries: ChatEntry[] = timeline.entries.value
    const following = kind.playsOnAfterHeard || isUnheard(voice) ? entries.slice(entries.indexOf(voice) + 1).filter(isUnheard) : []
    for (const [place, entry] of [voice, ...following].entries()) {
      if (kind.isGroup) setStorage('voiceList', following.slice(place))
      if (entry.type === 'voice' && hasBubble(entry) && !(await playOne(entry))) return
    }
    allPlayed()
  }

  // What is recalled or deleted falls silent.
  watch(() => playing.value && !hasBubble(playing.value), isGone => isGone && stop())

  return { playing, tap, stop }
}
