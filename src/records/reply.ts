/** What every call to the server completes with. A page acts on code 1. */
export interface ApiReply<T = unknown> {
  /** 1 success, 0 refused (`msg` says why), 401 session expired, -1 no usable reply arrived. */
  code: number
  msg: string
  data: T
}

export interface PagedList<T> {
  current_page: number
  last_page: number
  data: T[]
}

/** An id, a count or a switch: the server sends them as numbers or as texts. */
export type ServerNumber = number | string
