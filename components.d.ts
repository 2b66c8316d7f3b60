// Written by vite.config.ts
export {}

declare module 'vue' {
  export interface GlobalComponents {
  }
}
