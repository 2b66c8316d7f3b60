import type { Ref } from 'vue'
import type ChatScroller from '@/components/chat-scroller/chat-scroller.vue'
import type { ConversationKind } from './kinds'
import type { Timeline } from './timeline'

/** What all parts of an open conversation work on. */
export interface Thread {
  kind: ConversationKind
  list_id: string
  /** The person whose id its uuids carry: the other one of two, in a group the user. */
  user_id: string
  me: { id: string; username: string; face: string }
  /** The user owns or administers the group. */
  isInCharge(): boolean
  /** What the user is called in the group. */
  ownName(): string
  timeline: Timeline
  scroller: Ref<InstanceType<typeof ChatScroller> | undefined>
}
