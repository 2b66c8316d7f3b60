import { createPinia } from 'pinia'
import { createApp, type Component } from 'vue'
import App from './App.vue'
import { STAND_INS } from './config'
import { installGlobals } from './globals'
import { useUserStore } from './kavero/store/user'
import { followLink } from './kavero/utils/share'
import HomePage from './pages/index/index.vue'
import { installRouter, routing } from './router'
import { startPages } from './runtime/pages'
import { unlockSound } from './runtime/sound'
import { allowStandIns } from './runtime/stand-ins'
import './styles/tokens.css'
import './styles/base.css'

const pages = import.meta.glob<{ default: Component }>([
  './pages/**/*.vue',
  '!./pages/**/components/**',
  '!./pages/index/index.vue',
])

async function loadPage(path: string): Promise<Component> {
  // The first page of nearly every start, and beneath all others: it comes with the entry, not after it.
  if (path === routing.home) return HomePage
  const load = pages[`.${path}.vue`] ?? (() => import('./components/pending-page/pending-page.vue'))
  return (await load()).default
}

allowStandIns(STAND_INS)

const app = createApp(App)
app.use(createPinia())
installGlobals(app)

const user = useUserStore()
installRouter({
  isLogin: () => user.isLogin,
  h5_reg: () => user.h5_reg,
  showAuthModal: () => void user.showAuthModal(),
})

app.mount('#app')
unlockSound()
void startPages({ ...routing, load: loadPage, opened: page => void followLink(page) })
