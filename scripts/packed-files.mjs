// Serves the built scripts and styles as a web server should: packed once with Brotli, and kept by the phone for good,
// since their names change with their content. Vite's own server packs less tightly, and has each file asked for again.
import { readdir, readFile } from 'node:fs/promises'
import { resolve } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, constants } from 'node:zlib'

/** The tightest packing takes its time, which only large files repay. */
const pack = (/** @type {Buffer} */ content) =>
  promisify(brotliCompress)(content, { params: { [constants.BROTLI_PARAM_QUALITY]: content.length > 10_000 ? 11 : 6 } })

/** @returns {import('vite').Plugin} */
export function packedFiles() {
  return {
    name: 'packed-files',
    async configurePreviewServer({ config, middlewares }) {
      const folder = resolve(config.root, config.build.outDir, 'assets')
      const names = (await readdir(folder)).filter(name => /\.(js|css)$/.test(name))
      const packed = new Map()
      await Promise.all(names.map(async name => packed.set(`/${name}`, await pack(await readFile(resolve(folder, name))))))

      middlewares.use(`${config.base}assets`, ({ url = '', headers }, response, next) => {
        if (!packed.has(url) || !/\bbr\b/.test(String(headers['accept-encoding']))) return next()
        response.writeHead(200, {
          'content-type': url.endsWith('.css') ? 'text/css' : 'text/javascript',
          'content-encoding': 'br',
          'content-length': packed.get(url).length,
          'cache-control': 'max-age=31536000, immutable',
          vary: 'accept-encoding',
        })
        response.end(packed.get(url))
      })
    },
  }
}
