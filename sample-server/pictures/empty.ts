/*
 * Draws the illustrations shown for empty lists as SVG markup. A requested picture name is first
 * mapped to a scene, and the scene's shapes are then laid over a backdrop that all scenes share.
 * The scenes are only fragments: many of their shapes are filled from a gradient that the backdrop
 * code defines, so they cannot be drawn without it.
 */
import { gradient, svg } from './paper.ts'

/** What is missing, drawn in the middle of a picture for an empty list: its shapes in a field of 320 by 240. */
const scenes = {
  cart: '<path d="M92 82h18l18 66h70l16-50h-96" fill="none" stroke="#ff8e73" stroke-width="9" stroke-linejoin="round" stroke-linecap="round"/><path d="M118 98h98l-16 50h-70z" fill="url(#s)"/><path d="M140 104l6 38M164 104v38M190 104l-6 38" stroke="#fff" stroke-width="4"/><circle cx="142" cy="172" r="10" fill="#ff8e73"/><circle cx="188" cy="172" r="10" fill="#ff8e73"/>',
  box: '<path d="M100 112h120v76H100z" fill="url(#s)"/><path d="M160 112h60v76h-60z" fill="#ff9a80" opacity=".35"/><path d="M100 112l-22-24 60-8 22 32zM220 112l22-24-60-8-22 32z" fill="#ffd9cc"/><path d="M146 146h28v10h-28z" fill="#fff"/><path d="M160 62v-22M136 66l-10-18M184 66l10-18" stroke="#ffb8a3" stroke-width="5" stroke-linecap="round"/>',
  bubbles: '<path d="M176 112h56c8 0 12 4 12 12v32c0 8-4 12-12 12h-6v18l-20-18h-30c-8 0-12-4-12-12v-32c0-8 4-12 12-12z" fill="#ffd9cc"/><path d="M92 60h92c10 0 14 4 14 14v42c0 10-4 14-14 14h-52l-24 22v-22H92c-10 0-14-4-14-14V74c0-10 4-14 14-14z" fill="url(#s)"/><g fill="#fff"><circle cx="114" cy="95" r="6"/><circle cx="138" cy="95" r="6"/><circle cx="162" cy="95" r="6"/></g>',
  stars: '<path d="M96 64h128c10 0 14 4 14 14v64c0 10-4 14-14 14h-46l-18 20-18-20H96c-10 0-14-4-14-14V78c0-10 4-14 14-14z" fill="url(#s)"/><path d="M122 88l6 13 14 2-10 10 2 14-12-7-12 7 2-14-10-10 14-2zM160 88l6 13 14 2-10 10 2 14-12-7-12 7 2-14-10-10 14-2z" fill="#fff"/><path d="M198 88l6 13 14 2-10 10 2 14-12-7-12 7 2-14-10-10 14-2z" fill="#ffd9cc"/>',
  orders: '<path d="M108 56h104c6 0 8 4 8 8v122H100V64c0-4 2-8 8-8z" fill="#fff"/><path d="M108 56h104c6 0 8 4 8 8v122H100V64c0-4 2-8 8-8z" fill="url(#s)" opacity=".55"/><path d="M138 46h44v20h-44z" fill="#ff8e73"/><path d="M118 94h14M118 120h14M118 146h14" stroke="#ff8e73" stroke-width="9" stroke-linecap="round"/><path d="M146 94h54M146 120h54M146 146h34" stroke="#fff" stroke-width="9" stroke-linecap="round"/>',
  people: '<g fill="#ffd9cc"><circle cx="112" cy="98" r="20"/><path d="M78 178c0-32 14-50 34-50s34 18 34 50z"/><circle cx="208" cy="98" r="20"/><path d="M174 178c0-32 14-50 34-50s34 18 34 50z"/></g><circle cx="160" cy="84" r="26" fill="url(#s)"/><path d="M114 186c0-42 18-66 46-66s46 24 46 66z" fill="url(#s)"/>',
  store: '<path d="M100 104h120v82H100z" fill="#fff"/><path d="M100 104h120v82H100z" fill="#ffd9cc" opacity=".7"/><path d="M98 62h124l16 38c0 22-30 22-32 2-2 20-30 20-31 0-1 20-29 20-30 0-2 20-32 20-31 0-2 20-32 20-32-2z" fill="url(#s)"/><path d="M130 62l-16 40M160 62v40M190 62l16 40" stroke="#fff" stroke-width="4"/><path d="M176 134h28v52h-28z" fill="#ff8e73"/><path d="M116 134h42v28h-42z" fill="#fff"/>',
  page: '<rect x="108" y="44" width="104" height="144" rx="14" fill="url(#s)"/><path d="M118 58h84v36h-84z" fill="#fff"/><path d="M118 104h38v34h-38zM164 104h38v34h-38z" fill="#fff" opacity=".75"/><path d="M118 148h84v10h-84zM118 164h50v10h-50z" fill="#fff" opacity=".5"/><path d="M206 170l34-50 12 9-34 50-15 6z" fill="#ff8e73"/>',
  robot: '<path d="M160 70V48" stroke="#ff8e73" stroke-width="6"/><circle cx="160" cy="44" r="8" fill="#ff8e73"/><rect x="100" y="70" width="120" height="92" rx="30" fill="url(#s)"/><rect x="116" y="88" width="88" height="50" rx="24" fill="#fff"/><circle cx="142" cy="112" r="8" fill="#ff8e73"/><circle cx="178" cy="112" r="8" fill="#ff8e73"/><path d="M130 168h60l10 18h-80z" fill="#ffd9cc"/><path d="M88 100h10v34H88zM222 100h10v34h-10z" fill="#ffb8a3"/>',
  search: '<path d="M104 58h84l24 24v104H104z" fill="url(#s)"/><path d="M188 58l24 24h-24z" fill="#fff" opacity=".7"/><path d="M122 98h52M122 118h36" stroke="#fff" stroke-width="8" stroke-linecap="round"/><circle cx="190" cy="144" r="28" fill="#fff" stroke="#ff8e73" stroke-width="9"/><path d="M210 166l22 22" stroke="#ff8e73" stroke-width="12" stroke-linecap="round"/>',
} as const

/**
 * Several names may share one scene, as empty_groupon, no_team and account_erro all show people.
 * The keys are matched exactly as spelled, so correcting the spelling of one here would send
 * requests for the old name to the fallback. The value type ties each entry to an existing scene,
 * which makes a removed or renamed scene a type error here.
 */
const sceneOf: Record<string, keyof typeof scenes> = {
  empty_cart: 'cart',
  empty_goods: 'box',
  empty_goods_null: 'search',
  shaky_erro: 'box',
  chat_empty: 'bubbles',
  comment_empty: 'stars',
  no_order: 'orders',
  empty_groupon: 'people',
  no_team: 'people',
  account_erro: 'people',
  store_empty: 'store',
  shop_no_data: 'store',
  shop_no_data2: 'store',
  template_empty: 'page',
  moban: 'page',
  ai_empty: 'robot',
}

/**
 * Expects a bare name without an extension, since the table's keys have none. In contrast to
 * drawEmoji, an unlisted name is not reported to the caller as undefined.
 */
export function drawEmpty(name: string): string {
  // A name such as empty_other has no entry, so the lookup gives undefined and the search scene is
  // drawn in its place. The listed empty_goods_null reaches the same scene by its own entry, and
  // would keep it if the fallback were changed.
  return picture(scenes[sceneOf[name] ?? 'search'])
}

/**
 * Wraps one scene in the shared backdrop. The gradient's first argument has to stay s, because the
 * scenes refer to it as url(#s); with another id, the cart's body and the other shapes filled that
 * way would lose their colour.
 */
function picture(scene: string): string {
  // The order inside the string is the painting order: the pale blob, the white dots, the ground
  // shadow, and the scene last so that nothing covers it. The shadow is centred at 160, half of
  // the width, and spans y 185 to 203. Standing scenes end near its upper edge, the store at 186
  // and the box at 188, so a new one should end there too or it will seem to float. The scene is
  // inserted as raw markup, so its tags must be closed and its coordinates must fit the 320 by 240
  // field.
  return svg(
    320,
    240,
    `<defs>${gradient('s', '#ffc3b1', '#ff9a80')}</defs><path d="M40 130c-6-60 44-96 108-102s130 22 134 84-44 88-116 90S46 190 40 130z" fill="#fff0eb"/><g fill="#fff"><circle cx="66" cy="84" r="7"/><circle cx="262" cy="74" r="10"/><circle cx="248" cy="52" r="4"/></g><ellipse cx="160" cy="194" rx="92" ry="9" fill="#f6d8ce"/>${scene}`,
    480,
  )
}
