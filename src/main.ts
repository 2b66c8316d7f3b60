/*
 * Starts the app, or offers a window of its own when the page sits in a foreign frame. In a normal
 * start the stores, globals and router are ready before the app is mounted, and the remaining
 * pages are fetched once the first ones have started.
 */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { STAND_INS } from './config'
import { installGlobals } from './globals'
import { useUserStore } from './kavero/store/user'
import { followLink } from './kavero/utils/share'
import { fetchPagesAhead, loadPage } from './page-files'
import { installRouter, routing } from './router'
import { isInForeignFrame } from './runtime/device/browser'
import { keepTranslatedTexts } from './runtime/device/translation'
import { unlockSound } from './runtime/media/sound'
import { startPages } from './runtime/stack/pages'
import { allowStandIns } from './runtime/stand-ins/stand-ins'
import './styles/tokens.css'
import './styles/base.css'
import './styles/controls.css'

function start(): void {
  allowStandIns(STAND_INS)

  const app = createApp(App)
  app.use(createPinia())
  installGlobals(app)

  // Pinia has to be installed by now, since the store is looked up outside a component. The router
  // gets functions, so it reads the login state of the moment.
  const user = useUserStore()
  installRouter({
    isLogin: () => user.isLogin,
    h5_reg: () => user.h5_reg,
    showAuthModal: () => void user.showAuthModal(),
  })

  app.mount('#app')
  keepTranslatedTexts()
  unlockSound()
  void startPages({ ...routing, load: loadPage, opened: page => void followLink(page) }).then(fetchPagesAhead)
}

async function offerOwnWindow(): Promise<void> {
  // Loaded on demand, so a normal start doesn't wait for it.
  const { default: OwnWindow } = await import('./runtime/screen/own-window.vue')
  createApp(OwnWindow).mount('#app')
}

if (isInForeignFrame()) void offerOwnWindow()
else start()
