import { $http } from '@/kavero/request'

export const acceptRequest = (apply_id: string, { remarks, isQuiet }: { remarks: string; isQuiet: boolean }) =>
  // The server spells the remark so in this one call.
  $http('imchat.friendAddAction', { apply_id, ramarks: remarks, is_refuse_msg: Number(isQuiet) })
