/** zhangsan1's team: the way from him to the place of each of the cast, in the order of their ids. */
export const castPlaces = `
  L R
  LL LR RL RR
  LLL LLR LRL RLL RLR RRR
  LLLL LLLR LLRL LRLR RLLL RLRL RLRR RRRL
  LLLLL LLLLR LLRLR RLLLL RLRRL`.match(/\w+/g)!

/** So many of them he has invited himself. The others came by the member above them. */
export const invitedByHead = 12

/** Who has joined lately, in the lived-in world. */
export const newcomers = { tangguo88: '唐果', xiatian66: '夏天', qiaomu77: '乔木', shenxing9: '沈星', luyao2025: '陆遥' }

export const rewardRules = [
  '好友通过你的链接或海报注册，你就得到一个现金红包，立即存入红包余额。',
  '每位好友只计一次，邀请人数不设上限。',
  '红包余额可以提现，也可以转出为消费积分。',
  '用虚假账号领取的红包，平台有权收回。',
]
  .map((rule, place) => `<p>${place + 1}. ${rule}</p>`)
  .join('')
