import type { ContentKind } from '@/records/message'

interface KindTraits {
  /** How its content comes. */
  form: 'text' | 'record'
  /** A live message tells the id by which the server knows it. Others go by their uuid. */
  hasIdWhenLive?: true
  /** A long press on its bubble offers something. */
  hasMenu?: true
  /** It can be sent on as what it is. */
  isForwarded?: true
}

/** A kind that isn't here shows nowhere: so the compiler asks for each. */
const kinds: Record<ContentKind, KindTraits> = {
  text: { form: 'text', hasMenu: true, isForwarded: true },
  image: { form: 'text', hasMenu: true, isForwarded: true },
  video: { form: 'record', hasMenu: true, isForwarded: true },
  voice: { form: 'record', hasMenu: true },
  file: { form: 'record', hasMenu: true, isForwarded: true },
  card: { form: 'record', hasMenu: true, isForwarded: true },
  goods: { form: 'record', hasMenu: true, isForwarded: true },
  shop: { form: 'record', hasMenu: true, isForwarded: true },
  position: { form: 'record', hasIdWhenLive: true, isForwarded: true },
  envelope: { form: 'record', hasIdWhenLive: true },
  transfer: { form: 'record', hasIdWhenLive: true },
  system: { form: 'text', hasIdWhenLive: true },
  system_v2: { form: 'record', hasIdWhenLive: true },
}

const byName = new Map<unknown, KindTraits>(Object.entries(kinds))

/** Undefined for what the app doesn't know. */
export const traitsOf = (type: unknown): KindTraits | undefined => byName.get(type)
