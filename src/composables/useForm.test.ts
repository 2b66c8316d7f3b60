/*
 * Checks what a form keeps, fills in and sends, by driving `useForm` on a pretend page. `openForm`
 * builds a page whose loading and saving calls stay open until a test answers them, so a test can
 * type, tap or leave in between. A reload is played by opening a second form with the first page's
 * `memory`. Timers are fake, so time moves only as the tests advance it.
 */
import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { feedback, hideToast } from '@/runtime/screen/feedback'
import { heldCall, lost, ok, openPage, pass } from '../../tests/harness/pretend-page'
import { useForm } from './useForm'
import { useNextStep } from './useNextStep'
import { reportUploads, type UploadState } from './usePictureUploads'
import { useRecord } from './useRecord'

vi.mock('@/runtime/network/network', () => ({ watchNetwork: () => () => {} }))
vi.mock('@/runtime/stack/page-events', () => import('../../tests/harness/pretend-page'))
vi.useFakeTimers()

/**
 * `loginPassword` and `code` count as secrets by their names alone; `idCard` doesn't, so
 * `openForm` has to list it.
 */
const empty = { name: '', note: '', idCard: '', loginPassword: '', code: '' }
const stored = { name: '王芳', note: '放门口' }

function openForm({ isExisting = false, memory = {} } = {}) {
  const loading = heldCall<typeof stored>()
  const saving = heldCall<null>()
  const pictures = ref<UploadState[]>([])
  const [{ form, next }, page] = openPage(() => {
    reportUploads(() => pictures.value)
    const record = isExisting ? useRecord(loading.call) : undefined
    return { form: useForm(empty, { record, secret: ['idCard'] }), next: useNextStep() }
  }, memory)
  async function save(): Promise<void> {
    // Not awaited: the submit ends only after `saving` is answered, which the test does later, so
    // waiting here would hang.
    void form.submit(saving.call, ({ msg }) => next.close(msg))
    await pass()
  }
  return { form, page, save, loading, saving, pictures }
}

test('a reload brings back what was typed, but no secret', async () => {
  const { form, page } = openForm()
  Object.assign(form.model, { name: '李雷', idCard: '110101', loginPassword: 'abc123', code: '4321' })
  await pass()
  // The draft holds `name` and an emptied `idCard`; the password and the code are left out of it
  // altogether.
  expect(openForm({ memory: page.memory }).form).toMatchObject({ model: { ...empty, name: '李雷' }, isChanged: true })
})

test('an existing record is saved only once it is here, and overwrites nothing that was typed meanwhile', async () => {
  const { form, save, loading, saving } = openForm({ isExisting: true })
  form.model.name = '李雷'
  await save()
  expect(saving.call).not.toHaveBeenCalled()
  await loading.answer(ok(stored))
  expect(form.model).toMatchObject({ name: '李雷', note: '放门口' })
  await save()
  expect(saving.call).toHaveBeenCalledOnce()
})

test('a stored password is never taken for a new one', async () => {
  const { form, loading } = openForm({ isExisting: true })
  await loading.answer(ok({ ...stored, idCard: '110101', loginPassword: '$2y$10$' }))
  expect(form.model).toMatchObject({ idCard: '110101', loginPassword: '' })
})

test('a secret that was changed is asked for again after a reload: the stored one isn’t meant', async () => {
  const first = openForm({ isExisting: true })
  await first.loading.answer(ok({ ...stored, idCard: '110101' }))
  Object.assign(first.form.model, { note: '放前台', idCard: '440305' })
  await pass()
  const { form, loading } = openForm({ isExisting: true, memory: first.page.memory })
  await loading.answer(ok({ ...stored, idCard: '110101' }))
  // The draft kept `idCard` as an empty string. That marks the field as typed, so the record fills
  // neither it nor `note`.
  expect(form.model).toMatchObject({ note: '放前台', idCard: '' })
  expect(JSON.stringify(first.page.memory)).not.toContain('440305')
})

test('a field that was emptied stays empty after a reload', async () => {
  const first = openForm({ isExisting: true })
  await first.loading.answer(ok(stored))
  expect(first.form.isChanged).toBe(false)
  // An emptied `note` equals the blank form's, so after the reload only its presence in the draft
  // shows that it was touched.
  first.form.model.note = ''
  await pass()
  const { form, loading } = openForm({ isExisting: true, memory: first.page.memory })
  await loading.answer(ok(stored))
  expect(form.model).toMatchObject({ name: '王芳', note: '' })
})

test('a lost form can be sent again; a saved one neither by another tap nor after a reload', async () => {
  const { form, page, save, saving } = openForm()
  form.model.name = '李雷'
  await save()
  await saving.answer(lost)
  await save()
  await saving.answer(ok(null))
  // The word stands for 1500 ms before the page closes. At 1400 the form is still busy and the
  // next tap sends nothing; the last 100 close it.
  await pass(1400)
  await save()
  expect([saving.call.mock.calls.length, feedback.toast?.title]).toEqual([2, '成功'])
  await pass(100)
  expect(page.close).toHaveBeenCalledOnce()
  expect(openForm({ memory: page.memory }).form.model).toEqual(empty)
})

test('a late answer neither speaks over nor closes the page that the person has moved to', async () => {
  const { page, save, saving } = openForm()
  // The toast is shared by the whole module, so one left by an earlier test would spoil the check
  // below.
  hideToast()
  await save()
  page.inFront.value = false
  await saving.answer(ok(null))
  expect(feedback.toast).toBeUndefined()
  await pass(5000)
  expect(page.close).not.toHaveBeenCalled()
})

test.each([
  ['done', 1],
  ['failed', 0],
] as const)('a form waits for its picture, and when that is %s it is sent %i times', async (state, times) => {
  const { save, saving, pictures } = openForm()
  pictures.value = ['uploading']
  await save()
  expect(saving.call).not.toHaveBeenCalled()
  // Ends the wait in `submit`: 'done' lets it go on to `send`, 'failed' makes it give up before
  // that.
  pictures.value = [state]
  await pass()
  expect(saving.call).toHaveBeenCalledTimes(times)
})
