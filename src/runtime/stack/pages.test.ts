import { beforeEach, expect, test, vi } from 'vitest'
import { onErrand } from '../device/app-events'
import { frontPage, lastMove, navigateBack, navigateTo, pageStack, returnTo, showPage, startPages, switchTab } from './pages'

vi.mock('./history', () => ({ startHistory: () => [{ address: '' }], followStack() {} }))

const phone = Object.assign(new EventTarget(), { hidden: false })
vi.stubGlobal('document', phone)
vi.stubGlobal('sessionStorage', { removeItem() {} })

const opened: string[] = []

await startPages({
  home: '/home',
  notFound: '/404',
  // Any path is known here; only "/home" and "/chat" get a tab number, the rest stack up.
  settings: path => ({ path, tab: { '/home': 0, '/chat': 1 }[path] }),
  load: async () => ({}),
  beforeOpen: target => target,
  opened: ({ route, query }) => void (query.spm && opened.push(`${route} ${query.spm}`)),
  bottomBack() {},
})
beforeEach(async () => void (await switchTab('/home')))

function leaveAndComeBack(): void {
  for (phone.hidden of [true, false]) phone.dispatchEvent(new Event('visibilitychange'))
}

/** Opens a page, and answers with all that it hears once it shows. */
async function openListening(path: string): Promise<string[]> {
  await navigateTo(path)
  const page = frontPage()!
  const heard: string[] = []
  // Nothing is built here, so the page is shown by hand, and before the hooks join: this first
  // "show" goes unheard.
  showPage(page)
  for (const event of ['show', 'hide', 'unload'] as const) page.hooks[event].add(() => heard.push(event))
  return heard
}

test('a page that closes hears "unload" only', async () => {
  const heard = await openListening('/form')
  navigateBack()
  expect(heard).toEqual(['unload'])
})

test('choosing a picture is no leaving the app; leaving it afterwards is', async () => {
  const heard = await openListening('/form')
  const choice = onErrand(Promise.resolve())
  leaveAndComeBack()
  await choice
  expect(heard).toEqual([])
  leaveAndComeBack()
  expect(heard).toEqual(['hide', 'show'])
})

// With "/hub?id=1" beneath, back goes two pages down to it. Otherwise it replaces "/manage", and a
// hub with id 2 counts as another page.
test.for([
  { open: ['/hub?id=1', '/list', '/manage'], left: ['/home', '/hub 1'] },
  { open: ['/list', '/manage'], left: ['/home', '/list', '/hub 1'] },
  { open: ['/hub?id=2', '/manage'], left: ['/home', '/hub 2', '/hub 1'] },
])('the way back to the hub never leads in a circle: $open', async ({ open, left }) => {
  for (const address of open) await navigateTo(address)
  returnTo('/hub?id=1')
  expect(pageStack().map(({ route, query }) => `${route} ${query.id ?? ''}`.trim())).toEqual(left)
})

test('a page leaves the way it came, and tabs move only when asked to', async () => {
  await navigateTo('/form', { animation: 'slide-in-bottom' })
  navigateBack()
  expect(lastMove.value).toMatchObject({ way: 'out', animation: 'slide-in-bottom' })
  await switchTab('/chat')
  expect(lastMove.value?.animation).toBe('none')
  await navigateTo('/talk')
  // "/chat" already lies beneath "/talk", yet an animation that is asked for makes the move "in".
  await switchTab('/chat', { animation: 'slide-in-left' })
  expect(lastMove.value).toMatchObject({ way: 'in', animation: 'slide-in-left' })
})

test('a link to a tab is followed each time, also while the tab is open already', async () => {
  await navigateTo('/chat')
  for (const spm of ['1.2.25', '1.2.26']) await navigateTo(`/home?spm=${spm}`)
  // The second link finds "/home" in front, and is still reported, once.
  expect(opened).toEqual(['/home 1.2.25', '/home 1.2.26'])
})
