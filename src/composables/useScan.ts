import { BASE_URL } from '@/config'
import { scanTarget } from '@/kavero/utils/app-link'
import { checkPermission } from '@/runtime/device/permissions'
import { scanCode } from '@/runtime/media/scanner'
import { usePage } from '@/runtime/stack/page-events'

/** Scans a QR code and opens what it leads to. `loosely`: a code of any kind, of which the text before the first comma counts. */
export function useScan({ loosely = false } = {}): () => Promise<void> {
  const page = usePage()
  return async () => {
    const scanned = (await checkPermission('camera')) && (await (loosely ? scanCode() : scanCode('qr')))
    const text = scanned && (loosely ? scanned.split(',')[0] : scanned)
    if (text) await page.open(scanTarget(text, BASE_URL))
  }
}
