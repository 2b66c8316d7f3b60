import { computed, reactive, shallowRef, watch } from 'vue'
import type { ApiReply } from '@/records/reply'
import { hideToast, showToast } from '@/runtime/screen/feedback'
import { usePage } from '@/runtime/stack/page-events'
import { until } from './until'
import { useBusy } from './useBusy'
import { usePictureUploads } from './usePictureUploads'
import type { LoadedRecord } from './useRecord'

interface FormOptions<Model, Data> {
  /** The existing record that the form edits: it fills the form, which can't be sent before. */
  record?: LoadedRecord<Data>
  /** The form's values in that record, where its fields have other names or forms. */
  valuesOf?(data: NonNullable<Data>): Partial<Model>
  /** Fields that are never kept, beside those whose name tells of a password or an SMS code. One that was changed comes back empty. */
  secret?: (keyof Model)[]
  /** Tells the forms of one page apart. */
  name?: string
  /** What it says while it waits for pictures. */
  uploadNotice?: string
}

/** The notice about uploads stands until they have ended, but no longer than this. */
const longestUpload = 60_000
const secretNames = /pass|pwd|secret|^(sms_?)?code$/i

const copy = <Value>(value: Value): Value => (value === undefined ? value : (JSON.parse(JSON.stringify(value)) as Value))

/**
 * What a person fills in and sends. `form.model` holds plain JSON values and comes back after a reload.
 * `form.submit(() => $http('address.edit', form.model), ({ msg }) => next.close(msg))`.
 */
export function useForm<Model extends object, Data = never>(
  empty: Model,
  { record, valuesOf, secret = [], name = 'form', uploadNotice = '图片上传中，请稍候' }: FormOptions<NoInfer<Model>, Data> = {},
) {
  type Field = keyof Model
  const page = usePage()
  const anyPicture = usePictureUploads()
  const { busy, run } = useBusy()

  const fields = Object.keys(empty) as Field[]
  const draft = page.kept<Partial<Model>>(name) ?? {}
  const model = reactive({ ...copy(empty), ...draft }) as Model
  /** What the form would hold if nobody had typed. */
  const saved = shallowRef(copy(empty))
  /** A field that was emptied before a reload looks untouched until its record is here. */
  let restored = Object.keys(draft) as Field[]

  const changedFields = computed(() => fields.filter(field => JSON.stringify(model[field]) !== JSON.stringify(saved.value[field])))
  const isTyped = (field: Field): boolean => changedFields.value.includes(field) || restored.includes(field)
  const isPassword = (field: Field): boolean => secretNames.test(String(field))
  const isReady = computed(() => !record || record.state === 'ready')

  /** Takes over what the server knows, except where the person has typed something else. A password only counts as typed. */
  function fill(values: Partial<Model>): void {
    const given = fields.filter(field => values[field] !== undefined && !isPassword(field))
    const next = { ...saved.value }
    for (const field of given) next[field] = copy(values[field]!)
    for (const field of given.filter(field => !isTyped(field))) model[field] = copy(next[field])
    restored = restored.filter(field => !given.includes(field))
    saved.value = next
  }

  function keepDraft(): void {
    const typed = fields.filter(field => isTyped(field) && !isPassword(field))
    const kept = typed.map(field => [field, (secret.includes(field) ? empty : model)[field]])
    page.keep(name, kept.length ? Object.fromEntries(kept) : undefined)
  }

  function settle(values: Model): void {
    restored = []
    saved.value = values
    keepDraft()
  }

  /** Back to the empty form. */
  function reset(): void {
    Object.assign(model, copy(empty))
    settle(copy(empty))
  }

  async function hasAllPictures(): Promise<boolean> {
    if (anyPicture('uploading')) {
      showToast({ title: uploadNotice, duration: longestUpload })
      await until(() => !anyPicture('uploading') || !page.isInFront())
      hideToast()
      if (!page.isInFront()) return false
    }
    if (anyPicture('failed')) showToast('有图片未能上传，请重新上传或删除')
    return !anyPicture('failed')
  }

  /**
   * One at a time, and once the pictures are uploaded. `send` answers with nothing where a check of its own stops it.
   * `done` follows code 1, and the form stays busy for as long as it takes. Completes with the reply, if there was one.
   */
  function submit<Reply extends ApiReply>(
    send: () => Promise<Reply | void> | void,
    done?: (reply: Reply) => unknown,
  ): Promise<Reply | undefined> {
    return run(async () => {
      if (!isReady.value || !(await hasAllPictures())) return undefined
      const reply = await send()
      if (!reply) return undefined
      if (reply.code === 1) {
        settle(copy(model))
        await done?.(reply)
      }
      return reply
    })
  }

  watch(
    () => record?.data,
    data => void (data && fill(valuesOf ? valuesOf(data) : data)),
    { immediate: true, flush: 'sync' },
  )
  watch([model, saved], keepDraft)

  const isChanged = computed(() => changedFields.value.length > 0)
  return reactive({ model, busy, isChanged, isReady, fill, reset, submit }) as {
    readonly model: Model
    readonly busy: boolean
    readonly isChanged: boolean
    /** False while the record that it edits isn't here. */
    readonly isReady: boolean
    fill: typeof fill
    reset: typeof reset
    submit: typeof submit
  }
}
