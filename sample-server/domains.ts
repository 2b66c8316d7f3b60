// One line for each domain. Their order doesn't matter.
export { chat } from './chat/index.ts'
export { map } from './map/index.ts'
export { orders } from './orders/index.ts'
export { people } from './people/index.ts'
export { shop } from './shop/index.ts'
export { site } from './site/index.ts'
export { uploads } from './uploads/index.ts'
export { wallet } from './wallet/index.ts'
