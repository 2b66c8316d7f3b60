import type { Position } from './place'
import type { NumberOrNone, ServerNumber, TextOrNone } from './reply'

export interface ShopCategory {
  id: ServerNumber
  name: string
  iconimage: string
}

export interface CategoryGroup extends ShopCategory {
  children: ShopCategory[]
}

export interface SetMealOffer {
  title: string
  subtitle: string
  image: string
  price: ServerNumber
  original_price: NumberOrNone
}

/** What every list tells of a shop. */
export interface ShopSummary {
  id: ServerNumber
  name: string
  logo: string
  /** From 0 to 5. */
  grade: ServerNumber
  /** What a guest spends, in yuan. */
  one_consumption: ServerNumber
  describe: TextOrNone
  /** From the browsing place, in the server's words. */
  distance: string
}

export interface NearbyShopEntry extends ShopSummary {
  /** The set meal that the shop puts forward. */
  package?: SetMealOffer | null
}

export interface FoundShop extends ShopSummary {
  address: string
  package: SetMealOffer[]
}

export interface ShopContact {
  name: string
  phone: string
  /** 1 open, 0 closed. */
  open_status: ServerNumber
  openhours: string
  address: string
}

export interface ShopInfo extends ShopSummary, ShopContact, Position {
  area_name: TextOrNone
  service_tag: string[]
  imagesarr: { image: string }[]
  backimagesarr: (string | { image: string })[]
}

export interface CommunityShop extends ShopContact, Position {
  describe: string
  images: string[]
}

export interface Dish {
  image: string
  title: string
  subtitle: string
  price: ServerNumber
}

export interface ListedSetMeal extends SetMealOffer {
  id: ServerNumber
  /** When it can be used. */
  instructions_time_text: string
  /** The discount, in tenths of the list price: "6.7". */
  fracture: NumberOrNone
}

export interface Stocked {
  /** 1: `stock` counts what is left. */
  is_stock: ServerNumber
  stock: ServerNumber
}

/** A dish of a set meal, with its number of portions. */
export interface Portion {
  title: string
  share_num: ServerNumber
  price: ServerNumber
}

export interface SetMeal extends ListedSetMeal, Stocked {
  imagesarr: (string | { image: string })[]
  packagelist: Portion[]
  validaction_time_text: string
  usage_time: string
  use_rules: string[]
  /** 1: buying it earns a dividend. */
  consume_refund_status: ServerNumber
  consume_refund_money?: ServerNumber
  consume_refund_coin?: ServerNumber
  consume_release?: ServerNumber
}

export interface ShopReview {
  /** The first one has written it. */
  user: { avatar: string; username: string }[]
  createtime: string
  content: string
  images: string[]
}

export type ScoreName = 'whole' | 'flavor_level' | 'service_level' | 'environment_level' | 'performance_level'
export type ShopScores = Record<ScoreName, ServerNumber>

export interface ShopPage {
  shop_info: ShopInfo
  single_product?: { data?: Dish[] }
  Package: ListedSetMeal[]
  evaluate: ShopReview[]
  content: ShopScores
  lucky_bag_status: ServerNumber
}

export interface City {
  name: string
  /** First letter of its name's reading. */
  initial?: string
}

export interface ScanCoin {
  id: ServerNumber
  shortname: string
  coin_name: string
  icon: string
  /** The fee in percent, and the coin in which it is charged. */
  fee_info: { scan_fee: ServerNumber; fee_coin_price: ServerNumber; coin_name: string }
}

/** Who stands behind a scanned code, and what they can be paid with. */
export interface ScanInfo {
  shop_name: string
  nickname: string
  real_name: string
  logo: string
  /** Of the coin that was asked about; without one, of the first. */
  pay_coin_price: ServerNumber
  pay_coin: ScanCoin[]
}

export interface ScanPayResult {
  num: string
  name: string
  img: string
  coin_name: string
}

declare module './reply' {
  interface Replies {
    'user.shopCate': { take_out_food: { icon: string; name: string }[]; slide: ShopCategory[]; preferred: ShopCategory[] }
    'user.indexLocation': unknown
    'user.disju': { id: ServerNumber; value: string }[]
    'user.nearByShop': { store_list: PagedList<NearbyShopEntry> }
    'user.nearByShopsearch': { store_list: PagedList<FoundShop> }
    'user.selection_cate': ShopCategory[] | null
    'user.applynear_shop': CategoryGroup[]
    'user.catylist': { hot: City[]; indexLocation?: City | null; sortData: City[] }
    'user.community': CommunityShop
    /** What the shop calls its single items. */
    'shops.shopdankname': string | null
    'user.online_info': ShopPage
    'user.product_list': { list: { id: ServerNumber; title: string }[] }
    'user.product_info': { list: SetMeal }
    'user.single_product_list': { list: PagedList<Dish> }
    'shops.evaluate_info': { evaluate: PagedList<ShopReview>; info: ShopScores }
    'user.scan_info': ScanInfo
    'user.scan_score_transfer': unknown
  }
}
