import { computed, reactive, ref, shallowReactive, watch } from 'vue'
import { useTimeout } from '@/composables/useTimeout'
import { $http, unasked } from '@/kavero/request'
import { useKaveroStore } from '@/kavero/store/kavero'
import type { Notice } from '@/records/content'
import type { GoodsCoupon, GoodsInfo } from '@/records/goods'
import { isOn, type KeyFor } from '@/records/reply'
import { pause } from '@/runtime/device/pause'
import { getStorage, setStorage } from '@/runtime/device/storage'

/** What each pop-up of the home tab shows. */
export interface HomePopups {
  showPrivacy: true
  groupPop: GoodsInfo[]
  seckillPop: GoodsInfo[]
  pinPop: GoodsInfo[]
  notice: Notice
  coupons: GoodsCoupon[]
  redPacket: true
  notic: true
}
type PopupName = keyof HomePopups

/** They come one after the other: what shows stays, and then the first of this list that is due follows. */
const turns: PopupName[] = ['showPrivacy', 'groupPop', 'seckillPop', 'pinPop', 'notice', 'coupons', 'redPacket', 'notic']

const activities: ['groupPop' | 'seckillPop' | 'pinPop', KeyFor<GoodsInfo[]>][] = [
  ['groupPop', 'goods.homeGrouponSheQuList'],
  ['seckillPop', 'goods.homeSeckillList'],
  ['pinPop', 'goods.homeGrouponList'],
]

const noticePause = 1500
/** How long a pop-up lets those before it go first whose answers don't come. */
const mostPatience = 3000

/** Which pop-ups of the home tab are due. Each has one turn in a visit, whatever the server says afterwards. */
export function useHomePopups() {
  const kavero = useKaveroStore()
  const due = shallowReactive<Partial<HomePopups>>({})
  const after = useTimeout()
  const asked = ref(0)
  let isFirstTime = true
  let lastOffers = 0
  let lastNotices = 0

  const hadTurn = (turn: string): boolean => getStorage('closedPopups')?.includes(turn) ?? false
  const endTurn = (turn: string): void => setStorage('closedPopups', [...(getStorage('closedPopups') ?? []), turn])

  /** Until the server has answered, nobody can tell whose turn it is. */
  async function letAnswer(...questions: Promise<void>[]): Promise<void> {
    asked.value++
    await Promise.race([Promise.all(questions), pause(mostPatience)])
    asked.value--
  }

  /** Asks for one promotion after the other, until one has goods to show. */
  async function askForActivities(): Promise<void> {
    if (!getStorage('avtivityPop')) return
    for (const [name, key] of activities) {
      if (hadTurn(name)) continue
      const { code, data } = await $http(key)
      if (code === 1 && data.length) {
        due[name] = data
        return
      }
      endTurn(name)
    }
    setStorage('avtivityPop', false)
  }

  /** The coupons and the red packet that the server offers this person. */
  async function askForOffers(): Promise<void> {
    const request = ++lastOffers
    const { code, data } = await $http('common.getStatus')
    if (code !== 1 || request !== lastOffers) return
    due.redPacket = isOn(data?.red_packet_show) && !hadTurn('redPacket') ? true : undefined
    if (!isOn(data?.coupons_show) || hadTurn('coupons')) {
      due.coupons = undefined
      return
    }
    const coupons = await $http('coupons.list', { type: 0 })
    if (request === lastOffers && !hadTurn('coupons')) due.coupons = coupons.code === 1 && coupons.data.length ? coupons.data : undefined
  }

  /** The first notice that the person hasn't read, or still the one that they are reading. */
  async function askForNotices(): Promise<void> {
    const request = ++lastNotices
    // Who has just signed in has a session before the app knows their name.
    if (!getStorage('token')) {
      due.notice = undefined
      return
    }
    const { code, data } = await $http('common.pop_list')
    if (request !== lastNotices) return
    const unread = code === 1 ? data.list.filter(({ id }) => !hadTurn(`notice-${id}`)) : []
    due.notice = unread.find(({ id }) => id === due.notice?.id) ?? unread[0]
  }

  function readNotice(): void {
    if (!due.notice) return
    const { id } = due.notice
    // Whether or not the server hears of it: nobody waits for that, and the notice must not come back at once.
    endTurn(`notice-${id}`)
    due.notice = undefined
    void unasked(() => $http('common.pop_detail', { id, type: 1 }))
    after(noticePause, () => void askForNotices())
  }

  /** Once on each phone, unless the person has agreed before. */
  const owesPrivacy = (): boolean => Boolean(kavero.config.shop?.name) && !getStorage('privacySeen') && !getStorage('agree_on')

  const askForPrivacy = (): void => void (due.showPrivacy = owesPrivacy() || undefined)
  // On a first start the shop's name may come later than the page.
  watch(() => kavero.config.shop?.name, askForPrivacy)

  /** Each time the home tab shows. */
  function ask(): void {
    askForPrivacy()
    due.notic = getStorage('notic') ? true : undefined
    void letAnswer(...(isFirstTime ? [askForActivities()] : []), askForOffers(), askForNotices())
    isFirstTime = false
  }

  /** Closes what has given the person nothing yet: it comes again with the next visit to the tab. */
  const putOff = (name: PopupName): void => void (due[name] = undefined)

  function close(name: PopupName): void {
    putOff(name)
    endTurn(name)
    if (name === 'showPrivacy') setStorage('privacySeen', true)
    if (activities.some(([activity]) => activity === name)) void letAnswer(askForActivities())
  }

  function answerPush(isWanted: boolean): void {
    close('notic')
    setStorage('notic', false)
    if (isWanted) setStorage('propelling', true)
  }

  const current = computed<PopupName | undefined>(shown => {
    if (shown && due[shown]) return shown
    return turns.find(name => due[name] && (asked.value === 0 || name === 'showPrivacy'))
  })
  /** From the first pop-up on their code is here. */
  const wasDue = ref(false)
  watch(current, name => (wasDue.value ||= Boolean(name)))
  return reactive({ due, current, wasDue, ask, readNotice, putOff, close, answerPush })
}

export type HomePopupQueue = ReturnType<typeof useHomePopups>
