/*
 * Plugs red packets and transfers into the chat and gathers their answers and seed into one
 * domain. Importing it is enough to register the message kinds and the reaction to delivered
 * messages.
 */
import { kinds } from '../chat/kinds.ts'
import { messageDelivered } from '../chat/messages.ts'
import type { Domain } from '../domain.ts'
import { minute } from '../time.ts'
import { composingAnswers } from './answers/composing.ts'
import { packetAnswers } from './answers/packets.ts'
import { transferAnswers } from './answers/transfers.ts'
import { seedGifts, takeSoon } from './cast.ts'
import { envelopeKind, transferKind } from './contents.ts'

// Merged into the existing object, so its other fields, such as preview, stay.
Object.assign(kinds.envelope, envelopeKind)
Object.assign(kinds.transfer, transferKind)
messageDelivered.on(takeSoon)

/** Red packets and transfers in conversations. */
export const packets: Domain = {
  answers: [composingAnswers, packetAnswers, transferAnswers],
  seed: world => world.ago(50 * minute, () => seedGifts(world)),
}
