import { clearPositionParams } from '@/kavero/utils/share'
import { getStorage } from '@/runtime/device/storage'

function readPlacement() {
  const position = getStorage('spm_position')
  return { position_invite_code: getStorage('spm_invite_code') ?? '', position: position ? Number(position) : '' }
}

/** The place that a shared link has promised the newcomer. It stays the page's own, whatever opens over it. */
export function holdPlacement() {
  const placement = {
    fields: readPlacement(),
    forget(): void {
      clearPositionParams()
      placement.fields = readPlacement()
    },
  }
  return placement
}
