import { MAP_KEY_QQ, MAP_URL_QQ } from '@/config'
import { $http } from '@/kavero/request'
import { $jsonp } from '@/kavero/request/outside'
import type { AddressReply, Place, PlaceReply, PlaceSearchReply, Position } from '@/records/place'
import type { SavedAccount } from '@/records/user'
import { router } from '@/router'
import { dial, savePicture } from '@/runtime/device/device'
import { getStorage, setStorage } from '@/runtime/device/storage'
import { noteFailure } from '@/runtime/network/faults'
import { previewImage as showPictures, showToast } from '@/runtime/screen/feedback'
import { pageStack } from '@/runtime/stack/pages'
import { phoneText } from './phone'
import { format } from './time'

const zones = ['品质专区', '特价专区', '活动专区', '生态专区', '换购专区', '跨境专区', '自营专区']

/** Opens a link that the shop's owner has set: a web address, a tab, a page, or a zone of the shop by its name. */
async function routerTo(path = '', replaceAll = false, zone = ''): Promise<void> {
  if (/http|www/.test(path)) {
    await router.push({ path: '/pages/public/webview', query: { webviewPath: path } })
  } else if (path) {
    await (replaceAll ? router.relaunch(path) : router.push(path))
  } else if (zones.includes(zone)) {
    const page = pageStack().at(-1)
    const reply = await $http('goods.specialarea', { name: zone })
    if (reply.code !== 1 || pageStack().at(-1) !== page) return
    await router.push({ path: '/pages/goods/list', query: { subregion_id: reply.data.id } })
  }
}

async function saveImageToGallery(address: string): Promise<void> {
  try {
    await savePicture(address)
    showToast('图片保存成功')
  } catch {
    showToast('图片保存失败')
  }
}

function previewImage(addresses: string[] = [], index = 0): void {
  showPictures(addresses, index, { items: ['保存图片'], choose: (_item, address) => void saveImageToGallery(address) })
}

function splitData<T>(list: T[] = [], size = 1): T[][] {
  const chunks: T[][] = []
  for (let start = 0; start < list.length; start += size) chunks.push(list.slice(start, start + size))
  return chunks
}

const callPhone = (number: number | string = ''): void => dial(phoneText(String(number)))

/** Keeps an account for quick switching; a name that is listed already stays as it is. */
function setAccountList(account: SavedAccount): void {
  const list = getStorage('accountList')?.list ?? []
  if (!list.some(({ username }) => username === account.username)) list.push(account)
  setStorage('accountList', { list })
}

/** A success counts only with what was asked for. */
async function askLocationService<Reply extends PlaceReply>(path: string, params: object, isWhole: (reply: Reply) => boolean): Promise<Reply> {
  const fields = { key: MAP_KEY_QQ, output: 'jsonp', poi_options: 'policy=1;page_size=20;page_index=1', ...params }
  const reply = await $jsonp<Reply>(MAP_URL_QQ + path, fields).catch(error => void noteFailure(error))
  if (reply?.status === 0 && isWhole(reply)) return reply
  const title = (reply?.status && typeof reply.message === 'string' && reply.message) || '位置服务暂不可用'
  showToast({ title, duration: 3000 })
  throw new Error(title)
}

const arePlaces = (places: Place[]): boolean => Array.isArray(places) && places.every(place => place?.location)

/** Places around a position, or beyond when asked; fails after it has told the user why. */
function mapSearch(keyword: string, { latitude, longitude }: Position, beyond = false): Promise<PlaceSearchReply> {
  const boundary = `nearby(${latitude},${longitude},1000,${beyond ? 1 : 0})`
  return askLocationService('/ws/place/v1/search', { keyword, boundary, orderby: '_distance', page_size: 20 }, ({ data }) => arePlaces(data))
}

/** The address of a position, with places nearby; fails after it has told the user why. */
function reverseGeocoder({ latitude, longitude }: Position): Promise<AddressReply> {
  const params = { coord_type: 5, location: `${latitude},${longitude}`, get_poi: 1 }
  return askLocationService('/ws/geocoder/v1/', params, ({ result }) => Boolean(result) && arePlaces(result.pois ?? []))
}

export const $tools = {
  routerTo,
  previewImage,
  saveImageToGallery,
  splitData,
  format,
  callPhone,
  setAccountList,
  mapSearch,
  reverseGeocoder,
}
