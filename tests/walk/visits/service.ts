/*
 * Visits to the customer chat and the AI pages, where the chat is seen at several depths of its
 * menus, with an addon and with the agent away.
 */
import type { App, AppOptions } from '../../app'
import { tapping, type Visits } from '../visit'

const lived = { phone: { livedIn: true } }
/**
 * Replaces the reply to common.init, so that the app learns of the kefu addon at its start.
 */
const withAddon: AppOptions = { livedIn: true, replies: { 'common.init': { code: 1, data: { addons: ['kefu'] } } } }

/**
 * Stands in as a query because the walk awaits queries before it loads the page: the agent is
 * already offline then.
 */
const agentAway = (app: App) => app.control('service/agent', { online: false }).then(() => '')

export const visits: Visits = {
  '/pages/public/chat/index': [
    { ...lived, act: app => app.sees('猜你想问') },
    { ...lived, act: tapping('更多', '订单') },
    { ...lived, act: tapping('更多', '订单', '.bottom-sheet .service-card') },
    { phone: withAddon, act: tapping('更多', '订单', '.bottom-sheet .service-card', '更多') },
    { phone: { ...withAddon, livedIn: false }, query: agentAway, act: app => app.sees('确认留言') },
  ],
  '/pages/public/chat/ai-chat': lived,
  '/pages/user/ai/ai-loading': { query: 'data=404' },
  '/pages/user/ai/ai-drawingDetail': { query: 'data=3' },
}
