/*
 * Holds the state of a conversation with the add-on and gives the page its actions. `load` fetches
 * the start data and then opens the socket, whose frames all pass through `domsg`; that is where
 * the agent, the session, the history and most notices change. Messages and history need a
 * session, which begins with a `user_initialize` frame. When the scope ends, the socket is closed.
 */
import { onBeforeMount, onScopeDispose, reactive, ref, shallowRef } from 'vue'
import { useForm } from '@/composables/useForm'
import { useNextStep } from '@/composables/useNextStep'
import { isSet, type ServerNumber } from '@/records/reply'
import type { KefuFrame, KefuRecordGroup, KefuServerConfig, KefuSession } from '@/records/service'
import { getStorage, setStorage } from '@/runtime/device/storage'
import { playSound } from '@/runtime/media/sound'
import { showModal } from '@/runtime/screen/feedback'
import { usePage } from '@/runtime/stack/page-events'
import { addon, askStart } from './addon'
import { connectAddon } from './connection'
import { statusNotice, withHistory, withRecord } from './records'

/** An agent that a link has asked for stays the user's while the app runs. */
let fixedCsr = ''

/** The conversation with the customer-service add-on. `arrived` hears of each live record. */
export function useAddonChat(askedCsr: string | undefined, arrived: () => void) {
  const page = usePage()
  const next = useNextStep()
  const headTitle = ref('客服')
  const errorTips = ref('链接中...')
  const config = ref<KefuServerConfig>({})
  // Only a new array is noticed here, so records are added by assigning the result of `withRecord`
  // or `withHistory`, not by pushing.
  const messageList = shallowRef<KefuRecordGroup[]>([])
  const showLeaveMessage = ref(false)
  const { model: leaveMessage, reset: emptyForm } = useForm({ name: '', contact: '', message: '' })
  let ws: ReturnType<typeof connectAddon> | undefined
  /** The serving agent; "none" when nobody was available. */
  let csr = ''
  let session: KefuSession | undefined
  // The next history page to ask for. Each `chat_record` frame sets it anew, and 'done' ends the
  // loading.
  let chatRecordPage: ServerNumber = 1
  // Set while a history page is on its way, so that scrolling doesn't ask for the same page twice.
  let awaitsHistory = false
  /** A second tap doesn't leave the same message again before the add-on has said anything. */
  let formOnItsWay = ''
  let hasEnded = false

  const prompt = (): void => void playSound(addon.resource(config.value, '/audio/message_prompt.wav'), 1)
  // Ids come as numbers or as text, so they are compared as text. While `csr` is empty or "none",
  // no agent's id matches.
  const isServing = (id?: ServerNumber): boolean => String(id) === csr

  function warn(content: string): void {
    // A dialog would otherwise cover another page that the user has moved on to.
    if (page.isInFront()) void showModal({ title: '温馨提示', content, showCancel: false })
  }

  function serve(agent: { csr: ServerNumber; nickname: string }): void {
    csr = String(agent.csr)
    headTitle.value = `客服 ${agent.nickname} 为您服务`
  }

  // Code 302 depends on who was serving. With an agent known, a hint appears and the conversation
  // stays; without one, `csr` becomes "none" and the form for a message opens.
  function beginSession(code: number, given?: KefuSession): void {
    if (code === 1 && given) {
      session = given
      // A page that was asked for on a lost line may never come. Without this reset, older
      // messages would stay blocked.
      showLeaveMessage.value = awaitsHistory = false
      serve(given)
    } else if (code === 302 && csr && csr !== 'none') next.say('当前客服暂时离开,您可以直接发送离线消息~')
    else if (code === 302) {
      csr = 'none'
      showLeaveMessage.value = true
      headTitle.value = '当前无客服在线哦~'
    }
  }

  function domsg(frame: KefuFrame): void {
    formOnItsWay = ''
    switch (frame.msgtype) {
      case 'initialize':
        if (isSet(frame.data?.new_msg)) prompt()
        return ws?.send('userInitialize', { fixed_csr: fixedCsr })
      case 'user_initialize':
        return beginSession(Number(frame.code), frame.data?.session)
      case 'show_msg':
        // It may be the refusal of a history page.
        awaitsHistory = false
        return next.say(frame.msg ?? '')
      case 'leave_message':
        // The form is emptied only once the add-on has answered, so a message that got lost can be
        // sent again.
        emptyForm()
        return next.say(frame.msg ?? '')
      case 'clear':
        ws?.send('clear')
        return next.say(frame.msg ?? '')
      case 'offline':
        if (isServing(frame.user_id)) errorTips.value = '客服离线~'
        return
      case 'online':
        // Only agents come online as `admin`; the same frame from elsewhere must not clear the
        // notice.
        if (frame.modulename !== 'admin') return
        if (isServing(frame.user_id)) errorTips.value = ''
        else if (csr === 'none') ws?.send('userInitialize')
        return
      case 'csr_change_status':
        if (frame.data && isServing(frame.data.csr)) errorTips.value = statusNotice(frame.data.csr_status)
        return
      case 'transfer_done':
        return frame.data && serve(frame.data)
      case 'new_message':
        prompt()
        // The sound is played for a message of another session too, but only one of this session
        // is shown and reported as read.
        if (!frame.data || !session || String(frame.data.session_id) !== String(session.id)) return
        messageList.value = withRecord(messageList.value, frame.data)
        ws?.send('readMessage', { record_id: frame.data.record_id })
        return arrived()
      case 'chat_record':
        if (!frame.data) return
        awaitsHistory = false
        chatRecordPage = frame.data.next_page
        messageList.value = withHistory(messageList.value, frame.data.page, frame.data.chat_record ?? [])
    }
  }

  async function load(): Promise<void> {
    const reply = await askStart(fixedCsr)
    // The page may have gone while the reply was on its way. A socket opened now would have nobody
    // to close it.
    if (hasEnded) return
    if (!reply) {
      errorTips.value = '初始化失败'
      return warn('在线客服初始化失败,请重试~')
    }
    if (reply.code !== 1) return
    const { token_list, config: given, new_msg } = reply.data ?? {}
    // Kept for the next start, where `askStart` sends it along.
    if (token_list?.kefu_tourists_token) setStorage('kefu_tourists_token', token_list.kefu_tourists_token)
    // An announcement that was closed before stays away until its text changes.
    config.value = { ...given, announcement: given?.announcement === getStorage('kefu_notice') ? '' : given?.announcement }
    if (isSet(new_msg)) prompt()
    ws = connectAddon(addon.socket(config.value, token_list ?? {}), errorTips, domsg)
  }

  // The first hindrance is the one that is told: a visitor who must sign in, then the line, then a
  // missing session. An empty text means that nothing stands in the way.
  function sendProblem(): string {
    if (isSet(session?.user_tourists)) return '为保护您的隐私请,请登录后发送消息~'
    if (!ws?.isOpen()) return '网络链接异常，请稍后重试~'
    return session ? '' : '请选择一个会话~'
  }

  /** Says why, if not. */
  function canSend(): boolean {
    next.say(sendProblem())
    return !sendProblem()
  }

  /** A picture is sent by its path, and shown by its whole address. */
  function sendMessage(message: string, message_type: number, shown = message): void {
    if (!message) return next.say('请输入消息内容')
    // Checked before anything is shown, so a refused message leaves no bubble behind.
    if (!canSend()) return
    ws?.send('sendMessage', { message, message_type, session_id: session?.id, modulename: 'index' })
    // A local id, one above the last shown: after 6 comes 7, and an empty list begins with 1.
    const id = Number(messageList.value.at(-1)?.data.at(-1)?.id ?? 0) + 1
    messageList.value = withRecord(messageList.value, { id, sender: 'me', message: shown, message_type })
  }

  function loadOlder(): void {
    // With the line down, `send` would queue the request and not refuse it, so that is checked
    // here.
    if (!session || chatRecordPage === 'done' || awaitsHistory || !ws?.isOpen()) return
    awaitsHistory = true
    ws.send('chatRecord', { session_id: session.id, page: chatRecordPage })
  }

  function postLeaveMessage(): void {
    if (!leaveMessage.contact.trim()) return next.say('联系方式不能为空哦~')
    // The whole form is compared, so a message that was changed meanwhile does go out.
    if (JSON.stringify(leaveMessage) !== formOnItsWay) ws?.send('leaveMessage', { ...leaveMessage })
    formOnItsWay = JSON.stringify(leaveMessage)
  }

  function closeNotice(): void {
    // Stored before it is emptied, since `load` compares the next announcement with this text.
    setStorage('kefu_notice', config.value.announcement ?? '')
    config.value.announcement = ''
  }

  // An empty request keeps the agent of an earlier link. This has to happen before `load` runs,
  // which sends the value.
  fixedCsr = askedCsr || fixedCsr
  onBeforeMount(load)
  onScopeDispose(() => {
    hasEnded = true
    ws?.close()
  })

  const state = { headTitle, errorTips, config, messageList, showLeaveMessage, leaveMessage }
  return reactive({ ...state, warn, canSend, sendMessage, loadOlder, postLeaveMessage, closeNotice })
}
