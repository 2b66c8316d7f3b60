import { preview, type Plugin } from 'vite'
import type { TestProject } from 'vitest/node'
import { chromiumOptions } from '../../scripts/chromium.mjs'
import { buildForTests } from '../../scripts/test-build.mjs'

declare module 'vitest' {
  export interface ProvidedContext {
    /** Where the built app and the sample server answer, without a closing slash. */
    origin: string
  }
}

/** Packing every file for every phone costs the processor more than it saves on a line inside this machine. */
export const uncompressed: Plugin = {
  name: 'uncompressed',
  configurePreviewServer: ({ middlewares }) =>
    void middlewares.use((request, _, next) => {
      delete request.headers['accept-encoding']
      next()
    }),
}

export default async function start(project: TestProject) {
  // Unpacked once, before the workers start theirs.
  chromiumOptions()
  const outDir = await buildForTests()
  const server = await preview({ build: { outDir }, preview: { port: 0 }, logLevel: 'warn', plugins: [uncompressed] })
  // A connection that the server closes for idleness may be the very one that a test is about to use.
  Object.assign(server.httpServer, { keepAliveTimeout: 0 })
  const address = server.httpServer.address()
  if (!address || typeof address === 'string') throw new Error('The server has no port')
  project.provide('origin', `http://127.0.0.1:${address.port}`)
  return () => server.close()
}
