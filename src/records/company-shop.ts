/*
 * Types what buyers see of companies: the categories, the directory, a company's own page and its
 * goods. `CompanyRow` takes `id` and `name` from `Named`, and the replies join the shared
 * `Replies` map.
 */
import type { Named } from './company'
import type { CategoryNode } from './company-goods'
import type { GoodsInfo } from './goods'
import type { ServerNumber, TextOrNone } from './reply'

/** A company in the buyers' directory. */
export interface CompanyRow extends Named {
  logo: string
  grade: ServerNumber
  describe: TextOrNone
  logistics_grade: ServerNumber
  goods_count: ServerNumber
}

declare module './reply' {
  interface Replies {
    'company.company_cate': { main_goods_cate: CategoryNode[]; third_level_cate: CategoryNode[]; main_company_cate: Named[] }
    'company.company_list': PagedList<CompanyRow>
    'company.all_cate': { children: CategoryNode[] }
    'company.company_info': {
      /**
       * Has no `id`, and `introduction` in place of `describe`, so it can't stand in for a
       * `CompanyRow`.
       */
      company: { name: string; logo: string; grade: ServerNumber; introduction: TextOrNone }
      goods_count: ServerNumber
      lucky_bag_status?: ServerNumber
    }
    'company.home_goods_list': { list: (Named & { goods: GoodsInfo[] })[]; full_reduce_ids?: ServerNumber | ServerNumber[] }
    'company.goods_list': PagedList<GoodsInfo>
  }
}
