/*
 * Runs recordings against a pretend microphone and a fake clock, and checks both the outcome and
 * that the microphone is closed afterwards. The effect scope plays the page: stopping it triggers
 * the cancel that useRecorder registers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { openMicrophone } from '@/runtime/media/recorder'
import { feedback } from '@/runtime/screen/feedback'
import { useRecorder } from './useRecorder'

vi.mock('@/runtime/media/recorder')

const file = new Blob(['voice'])
const askingTime = 500
let isOpen = false

beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(openMicrophone).mockImplementation(async () => {
    await new Promise(resolve => setTimeout(resolve, askingTime))
    isOpen = true
    const discard = () => void (isOpen = false)
    return { discard, finish: async () => discard() ?? file }
  })
})
afterEach(() => void vi.useRealTimers())

// `held` counts from the moment the microphone opens. 2400 ms gives two ticks of the counter,
// which meets `shortest`; 1900 gives one. With -100 the release comes at 400 ms, before the
// microphone opens at 500.
test.each([
  ['released in time', 2400, 'stop', { file, seconds: 2 }],
  ['released too soon', 1900, 'stop', 'short'],
  ['released while the phone still asks for permission', -100, 'stop', 'short'],
  ['held too long', 70_000, 'stop', { file, seconds: 60 }],
  ['cancelled', 5000, 'cancel', 'cancelled'],
  ['left with its page', 5000, 'leave', 'cancelled'],
] as const)('a recording that is %s gives the microphone back', async (_name, held, ending, outcome) => {
  const page = effectScope()
  const recorder = page.run(() => useRecorder({ shortest: 2 }))!
  const recording = recorder.record()
  await vi.advanceTimersByTimeAsync(askingTime + held)
  if (ending === 'leave') page.stop()
  else recorder[ending]()
  // The early release needs this: only now does the microphone open, to be discarded at once.
  await vi.advanceTimersByTimeAsync(askingTime)
  expect(await recording).toEqual(outcome)
  expect([isOpen, recorder.isRecording.value]).toEqual([false, false])
})

test('who has refused the microphone learns why nothing is recorded', async () => {
  vi.mocked(openMicrophone).mockRejectedValue(new Error('refused'))
  expect(await effectScope().run(useRecorder)!.record()).toBe('failed')
  expect(feedback.toast?.title).toContain('麦克风')
})
