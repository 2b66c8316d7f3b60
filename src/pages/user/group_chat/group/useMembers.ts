import { ref, watch } from 'vue'
import { usePagedList } from '@/composables/usePagedList'
import { $http } from '@/kavero/request'

/** `beneath`: those whom the viewer may remove or make the owner. */
const memberFilters = { beneath: 0, admins: 1, all: 2 }

/** A group's members, page by page. Each change of `search` begins the list anew. */
export function useMembers(list_id: string, filter: keyof typeof memberFilters) {
  const search = ref('')
  const members = usePagedList(
    page => $http('imchat.groupMember', { list_id, is_admin: memberFilters[filter], search: search.value, page }),
    { rows: data => data.list },
  )
  watch(search, members.restart)
  return { members, search }
}
