/*
 * Holds the state and requests behind signing up: the form, the invitation that the stored spm
 * stands for, and the address for downloading the app. On loading, the download address and the
 * invitation are asked for side by side, and nothing waits for either. Sending joins the form's
 * fields with the held placement, and the callback of the submission forgets that placement before
 * it hands over to the caller.
 */
import { reactive, ref } from 'vue'
import { useCallingCode } from '@/composables/useCallingCode'
import { useForm } from '@/composables/useForm'
import { useNextStep } from '@/composables/useNextStep'
import { versionInfo } from '@/config'
import { $http } from '@/kavero/request'
import { isLost, isSet } from '@/records/reply'
import { openAddress } from '@/runtime/device/device'
import { getStorage } from '@/runtime/device/storage'
import { onLoad } from '@/runtime/stack/page-events'
import { holdPlacement } from './placement'

/** Makes an account, under the invitation of the link that brought the person here. */
export function useRegistration() {
  const calling = useCallingCode()
  const next = useNextStep()
  const placement = holdPlacement()

  const form = useForm({ username: '', password: '', mobile: '', code: '', invite_code: '' })
  const isInvitedByLink = ref(false)
  /** What the inviter has to say. */
  const information = ref('')
  const downloadAddress = ref('')
  // Tells a lost look-up from a refused one, because only the lost one is repeated when the form
  // is sent.
  let isInvitationUnanswered = false

  async function loadDownloadAddress(): Promise<void> {
    const { versionName, description, appType } = versionInfo()
    const { code, data } = await $http('common.version', { appname: description, type: appType, ver_nod: versionName })
    if (code === 1) downloadAddress.value = data?.url ?? ''
  }

  /** An address that got lost on opening is asked for again. */
  async function openDownload(): Promise<void> {
    if (!downloadAddress.value) await loadDownloadAddress()
    openAddress(downloadAddress.value)
  }

  async function loadInvitation(): Promise<void> {
    const spm = getStorage('spm')
    if (!spm) return
    const reply = await $http('user.get_invite', { spm })
    // A lost reply keeps the placement for the second try in send; any other reply whose code
    // isn't 1 forgets it.
    isInvitationUnanswered = isLost(reply)
    isInvitedByLink.value = reply.code === 1
    if (reply.code === 1) {
      form.model.invite_code = reply.data.invite
      information.value = reply.data.information ?? ''
    } else if (!isInvitationUnanswered) placement.forget()
  }

  async function send() {
    // The promised place is worth nothing without its inviter.
    if (isInvitationUnanswered && !form.model.invite_code) await loadInvitation()
    // The placement is spread after the form, so its values win where both have a field of the
    // same name.
    const fields = { ...form.model, ...placement.fields, mobile: calling.areaCodeMobile(form.model.mobile), oauth_id: 0, pay_password: '' }
    return $http('user.registerV2', fields, '注册中...')
  }

  const register = (goOn: (needsInviteCode: boolean) => unknown) =>
    form.submit(send, ({ msg, data }) => {
      next.say(msg)
      placement.forget()
      return goOn(isSet(data?.need_bind))
    })

  onLoad(({ spm }) => {
    void loadDownloadAddress()
    // A link without spm promises no place, so one held from an earlier link must not slip into
    // this registration.
    if (!spm) placement.forget()
    void loadInvitation()
  })

  return reactive({ form, calling, isInvitedByLink, information, downloadAddress, openDownload, register })
}

export type Registration = ReturnType<typeof useRegistration>
