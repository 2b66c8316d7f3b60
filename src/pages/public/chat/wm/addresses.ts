import type { KefuServerConfig, KefuTokens } from '@/records/service'

/** An emoji's code in a text, and the path of its picture. */
interface KefuExpression {
  title: string
  src: string
}

const sampleFaces = ['微笑', '大笑', '难过', '惊讶', '眨眼', '喜欢', '生气', '害羞', '流泪', '酷']

/** The add-on's emoji, from a setting such as "[微笑]=/emoji/1.png,[酷]=/emoji/2.png". Without it only the sample server has any. */
export function emojiTable(setting: string, isSampleServer: boolean): KefuExpression[] {
  if (!setting && isSampleServer) return sampleFaces.map((word, place) => ({ title: `[${word}]`, src: `/emoji/face-${place + 1}.png` }))
  return [...setting.matchAll(/(\[[^[\]]+\])\s*=\s*\/?([^,\s]+)/g)].map(([, title, path]) => ({ title: title!, src: `/${path}` }))
}

/** Where the add-on answers. `server` is its scheme, host and port. */
export const addonAddresses = (server: string, expression: KefuExpression[] = []) => ({
  initialize: `${server}/addons/kefu/index/initialize?modulename=index`,
  upload: `${server}/addons/kavero/index/upload`,
  expressionData: expression.map(({ title, src }) => ({ name: title, picture: `${server}/assets/addons/kefu/img${src}` })),
  resource: ({ __CDN__: cdn }: KefuServerConfig, path: string): string => `${cdn || server}/assets/addons/kefu${path}`,
  /** A path counts as one of the add-on's server. */
  whole: (address: string): string => (/^https?:\/\//i.test(address) ? address : `${server}/${address.replace(/^\//, '')}`),
  socket({ wss_switch, websocket_port }: KefuServerConfig, { kefu_token, kefu_tourists_token }: KefuTokens): string {
    const scheme = Number(wss_switch) === 1 ? 'wss' : 'ws'
    const query = `modulename=index&token=${kefu_token ?? ''}&kefu_tourists_token=${kefu_tourists_token ?? ''}`
    return `${scheme}://${new URL(server).hostname}:${websocket_port}/?${query}`.replaceAll('|', '~')
  },
})
