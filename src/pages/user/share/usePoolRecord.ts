import { reactive } from 'vue'
import { useRecord, type LoadedRecord } from '@/composables/useRecord'
import { $http } from '@/kavero/request'
import type { SalaryPool } from '@/records/funds'
import type { ApiReply, ServerNumber } from '@/records/reply'

interface PoolOptions<Data> {
  /** Otherwise the server chooses the pool to begin with, and is asked with 0. */
  beginsWithFirst?: boolean
  arrived(data: Data): void
}

/** A record that differs from one salary pool to the next. An answer about an earlier pool is dropped. */
export function usePoolRecord<Data extends { pool_id: ServerNumber } | null>(
  ask: (poolId: number) => Promise<ApiReply<Data>>,
  { beginsWithFirst, arrived }: PoolOptions<NoInfer<Data>>,
) {
  const pools = reactive({
    list: [] as SalaryPool[],
    /** Undefined until the list is here. */
    currentId: undefined as number | undefined,
    /** The pool whose record is on the screen. */
    shownId: 0,
    choose,
  })

  async function load(): Promise<ApiReply<Data>> {
    if (pools.currentId === undefined) {
      const reply = await $http('user.salary_list', { type: 0 })
      if (reply.code !== 1) return reply as ApiReply<never>
      pools.list = reply.data?.list ?? []
      pools.currentId = beginsWithFirst ? Number(pools.list[0]?.id ?? 0) : 0
    }
    return ask(pools.currentId)
  }

  const record: LoadedRecord<Data> = useRecord(load, {
    arrived(data) {
      pools.shownId = pools.currentId = Number(data?.pool_id) || pools.currentId!
      arrived(data)
    },
  })

  async function choose({ id }: SalaryPool): Promise<void> {
    pools.currentId = Number(id)
    await record.load()
    // Without an answer the old pool stays on the screen, and the new one can be chosen again.
    if (pools.currentId === Number(id) && record.state === 'ready') pools.currentId = pools.shownId
  }

  return { pools, record }
}
