// Lists the functions of `src/needs/` that no feature implements yet: npx tsx scripts/needs.ts social
// The argument selects a room; without it, all rooms are listed.
import { createServer } from 'vite'
import type * as Needs from '../src/engine/needs'
import { finder } from './finder'

const [room] = process.argv.slice(2)
const server = await createServer({
  configFile: false,
  appType: 'custom',
  logLevel: 'error',
  optimizeDeps: { noDiscovery: true },
  server: { middlewareMode: true, hmr: false, ws: false, watch: null },
  plugins: [finder()],
})
try {
  // the features expect a browser; newer versions of Node.js have a `navigator`, and don't let it be replaced
  if (!globalThis.navigator) Object.assign(globalThis, { navigator: { userAgent: 'node' } })
  const load = (file: string) => server.ssrLoadModule(file)
  const { unfilledCalls, roomOf } = (await load('/src/engine/needs.ts')) as typeof Needs
  const { features } = await load('/src/core/features.ts')
  for (const [, feature] of (await load('virtual:features')).default)
    features.add(...(await feature()).default)
  const { default: slots } = await load('virtual:needs')
  let owed = 0
  for (const [name, slot] of Object.entries<object>(slots)) {
    const calls = unfilledCalls(slot)
    if (!calls.length || (room && roomOf(slot) !== room)) continue
    owed += calls.length
    console.info(`${roomOf(slot)}: src/needs/${name}.ts  ${calls.join(', ')}`)
  }
  if (!owed) console.info(room ? `${room} owes nothing.` : 'No room owes anything.')
} finally {
  await server.close()
}
process.exit()
