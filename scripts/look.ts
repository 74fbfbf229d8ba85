// Takes a screenshot of a window:
//
//   npx tsx scripts/look.ts SettingsPanel [sample.ts] [-o /tmp/a.png] [-s 844x390] [-p '{"tab":1}']
//
// The first argument is a panel id or the path of a prefab. A sample is a file that fills the window with data:
// `export default (view, node) => { ... }`.
import { resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { chromium } from 'playwright'
import { createServer } from 'vite'
import { entries, names } from '../content/tables'
import { chromiumOptions } from './chromium.mjs'
import { finder } from './finder'
import { icons } from './icons.mjs'

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    out: { type: 'string', short: 'o' },
    size: { type: 'string', short: 's', default: '1334x750' },
    params: { type: 'string', short: 'p', default: 'null' },
  },
})
const [what = '', sample] = positionals
const [width = 1334, height = 750] = values.size.split('x').map(Number)
const out = values.out ?? `/tmp/look/${what.replaceAll('/', '-')}.png`

const HTML = `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<link rel="icon" href="data:,"><div id="stage"></div><script type="module" src="/scripts/look/page.ts"></script>`

const server = await createServer({
  configFile: false,
  root: resolve(import.meta.dirname, '..'),
  cacheDir: 'node_modules/.vite-look',
  appType: 'custom',
  logLevel: 'error',
  optimizeDeps: {
    noDiscovery: true,
    include: ['pixi.js', 'pixi.js/unsafe-eval', 'protobufjs/minimal.js'],
  },
  server: { port: 0, hmr: false, watch: null, fs: { strict: false } },
  plugins: [
    finder(),
    icons(),
    {
      name: 'look',
      configureServer: vite => () => {
        vite.middlewares.use((request, response) => {
          if (request.url === '/tables.json') {
            response.end(JSON.stringify(names.map(name => [name, [...entries(name)]])))
            return
          }
          response.setHeader('content-type', 'text/html')
          response.end(HTML)
        })
      },
    },
  ],
})
await server.listen()
const address = server.resolvedUrls?.local[0] ?? ''
const browser = await chromium.launch(chromiumOptions())
try {
  const page = await browser.newPage({ viewport: { width, height } })
  page.on('console', message => message.text().startsWith('[vite]') || console.log(message.text()))
  page.on('pageerror', error => console.error(String(error)))
  await page.goto(address)
  await page.waitForFunction('globalThis.look')
  const file = sample ? `/@fs${resolve(sample)}` : ''
  await page.evaluate(`look(${JSON.stringify(what)}, ${values.params}, ${JSON.stringify(file)})`)
  await page.waitForLoadState('networkidle')
  // until the last pictures are drawn, too
  await page.waitForTimeout(300)
  await page.screenshot({ path: out })
  console.log(out)
} finally {
  await browser.close()
  await server.close()
}
