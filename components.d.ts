// Written by scripts/component-types.mjs
export {}

declare module 'vue' {
  export interface GlobalComponents {
  }
}
