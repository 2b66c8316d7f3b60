import { computed, reactive, ref, shallowReactive, watch } from 'vue'
import { useTimeout } from '@/composables/useTimeout'
import { $http } from '@/kavero/request'
import { useKaveroStore } from '@/kavero/store/kavero'
import type { Notice } from '@/records/content'
import type { GoodsCoupon, GoodsInfo } from '@/records/goods'
import { isOn, type KeyFor } from '@/records/reply'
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

/** Only one shows at a time: the first of this list that is due. */
const turns: PopupName[] = ['showPrivacy', 'groupPop', 'seckillPop', 'pinPop', 'notice', 'coupons', 'redPacket', 'notic']

const activities: ['groupPop' | 'seckillPop' | 'pinPop', KeyFor<GoodsInfo[]>][] = [
  ['groupPop', 'goods.homeGrouponSheQuList'],
  ['seckillPop', 'goods.homeSeckillList'],
  ['pinPop', 'goods.homeGrouponList'],
]

const noticePause = 1500

/** Which pop-ups of the home tab are due. Each has one turn in a visit, whatever the server says afterwards. */
export function useHomePopups() {
  const kavero = useKaveroStore()
  const due = shallowReactive<Partial<HomePopups>>({})
  const after = useTimeout()
  let isFirstTime = true
  let lastOffers = 0
  let lastNotices = 0

  const hadTurn = (turn: string): boolean => getStorage('closedPopups')?.includes(turn) ?? false
  const endTurn = (turn: string): void => setStorage('closedPopups', [...(getStorage('closedPopups') ?? []), turn])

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
    due.redPacket = isOn(data.red_packet_show) && !hadTurn('redPacket') ? true : undefined
    if (!isOn(data.coupons_show) || hadTurn('coupons')) {
      due.coupons = undefined
      return
    }
    const coupons = await $http('coupons.list', { type: 0 })
    if (request === lastOffers && !hadTurn('coupons')) due.coupons = coupons.code === 1 && coupons.data.length ? coupons.data : undefined
  }

  /** The first notice that the person hasn't read. */
  async function askForNotices(): Promise<void> {
    const request = ++lastNotices
    const { code, data } = await $http('common.pop_list')
    if (request === lastNotices) due.notice = code === 1 ? data.list.find(({ id }) => !hadTurn(`notice-${id}`)) : undefined
  }

  async function readNotice(): Promise<void> {
    if (!due.notice) return
    const { id } = due.notice
    await $http('common.pop_detail', { id, type: 1 })
    // Also when the server didn't hear of it: the notice must not come back at once.
    endTurn(`notice-${id}`)
    due.notice = undefined
    after(noticePause, () => void askForNotices())
  }

  /** Once on each phone, unless the person has agreed before. */
  const owesPrivacy = (): boolean => Boolean(kavero.config.shop?.name) && !getStorage('privacySeen') && !getStorage('agree_on')

  /** Each time the home tab shows. */
  function ask(isLogin: boolean): void {
    due.showPrivacy = owesPrivacy() || undefined
    if (isFirstTime) void askForActivities()
    isFirstTime = false
    void askForOffers()
    if (isLogin) void askForNotices()
    else due.notice = undefined
    due.notic = getStorage('notic') ? true : undefined
  }

  function close(name: PopupName): void {
    due[name] = undefined
    endTurn(name)
    if (name === 'showPrivacy') setStorage('privacySeen', true)
    if (activities.some(([activity]) => activity === name)) void askForActivities()
  }

  function answerPush(isWanted: boolean): void {
    close('notic')
    setStorage('notic', false)
    if (isWanted) setStorage('propelling', true)
  }

  const current = computed(() => turns.find(name => due[name]))
  /** From the first pop-up on their code is here. */
  const wasDue = ref(false)
  watch(current, name => (wasDue.value ||= Boolean(name)))
  return reactive({ due, current, wasDue, ask, readNotice, close, answerPush })
}

export type HomePopupQueue = ReturnType<typeof useHomePopups>
