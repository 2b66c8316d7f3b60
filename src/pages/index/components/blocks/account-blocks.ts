/** The blocks about the signed-in person travel together. */
export { default as kvGrid } from './kv-grid.vue'
export { default as kvOrderCard } from './kv-order-card.vue'
export { default as kvWallet } from './kv-wallet.vue'
