import type { CDPSession, Locator } from 'playwright'
import { begin, openBrowser, type Play, phone, startServer, visit } from '../test/device'

/** A phone on the road: 4 Mbit/s, and `latency` ms there and back. */
const LINE = { offline: false, downloadThroughput: 500_000, uploadThroughput: 125_000, latency: 60 }

interface Loaded {
  url: string
  bytes: number
  /** When it was asked for, by the clock. */
  from: number
  isHere: boolean
}

/** Notes down all that comes over the line. */
async function listen(session: CDPSession): Promise<ReadonlyMap<string, Loaded>> {
  const files = new Map<string, Loaded>()
  await session.send('Network.enable')
  await session.send('Network.emulateNetworkConditions', LINE)
  session.on('Network.requestWillBeSent', ({ requestId, request: { url }, wallTime }) => {
    if (!url.startsWith('blob:'))
      files.set(requestId, { url, bytes: 0, from: wallTime * 1000, isHere: false })
  })
  const end = (id: string, bytes: number) => Object.assign(files.get(id) ?? {}, { bytes, isHere: true })
  session.on('Network.loadingFinished', ({ requestId, encodedDataLength }) =>
    end(requestId, encodedDataLength),
  )
  session.on('Network.loadingFailed', ({ requestId }) => end(requestId, 0))
  return files
}

/** What the files are, by their addresses; the first that fits. */
const kinds: [name: string, address: RegExp][] = [
  ['code', /\.js$/],
  ['styles', /\.css$/],
  ['fonts', /\.woff2$/],
  ['design tables', /config\/\w*(tables|names)\./],
  ['how figures are made', /BundleData\/config\//],
  ['map', /\/map(data)?\//],
  ['people and monsters', /figures\/(cloth|crowd)/],
  ['hair, weapons, wings', /figures\/(hat|weapon|wing|shield)\//],
  ['effects', /figures\//],
  ['sound', /\/sound\//],
  ['icons', /\/icons\//],
  ['pictures of the page', /\.(webp|png|jpg|svg)$/],
  ['others', /./],
]

/** What the line carried, the largest kind first. */
function table(loaded: readonly Loaded[]): string {
  const rows = kinds.map(([name]) => ({ name, bytes: 0, requests: 0 }))
  for (const { url, bytes } of loaded) {
    const row = rows[kinds.findIndex(([, address]) => address.test(new URL(url).pathname))]
    if (!row) continue
    row.bytes += bytes
    row.requests++
  }
  const lines = rows
    .filter(row => row.requests)
    .sort((a, b) => b.bytes - a.bytes)
    .map(
      ({ name, bytes, requests }) =>
        `${(bytes / 1000).toFixed(0).padStart(7)} kB ${String(requests).padStart(4)} x  ${name}`,
    )
  return lines.join('\n')
}

/**
 * The page itself notes when the land before the world begins to fade: the player stands there, and can go. It does so
 * before anything is asked for that has waited for this moment.
 */
function noteArrival(): void {
  const { remove } = DOMTokenList.prototype
  DOMTokenList.prototype.remove = function (...names) {
    if (names.includes('before-world')) Object.assign(globalThis, { arrived: Date.now() })
    remove.apply(this, names)
  }
}
const inWorld = async ({ page }: Play): Promise<number> => {
  await page.waitForFunction('globalThis.arrived', null, { timeout: 120_000 })
  return Number(await page.evaluate('globalThis.arrived'))
}

/** With the account, server and character of the last time: two presses, by a player who knows the buttons. */
async function comeBack(play: Play): Promise<number> {
  const { part, page, open } = play
  const press = async (button: Locator) => {
    await button.waitFor()
    // they still float into their places
    await button.tap({ force: true })
  }
  // from wherever else one was
  await page.goto('about:blank')
  const from = Date.now()
  await open()
  await press(part('btnEnter').and(page.getByText('进入游戏')))
  await press(part('btnStart'))
  return (await inWorld(play)) - from
}

/** From the address to the first step, among the bots; then once more. */
export default async function arrival() {
  const { server, end } = await startServer({ bots: 12 })
  const browser = await openBrowser()
  try {
    const play = await visit(browser, server, phone)
    await play.context.addInitScript(noteArrival)
    const all = await listen(await play.context.newCDPSession(play.page))
    const from = Date.now()
    await play.open()
    void begin(play, 'new').catch(() => {})
    const arrived = await inWorld(play)
    const first = (arrived - from) / 1000
    // the ground under his feet may still be on its way
    const asked = [...all.values()].filter(file => file.from < arrived)
    while (asked.some(file => !file.isHere)) await play.page.waitForTimeout(100)
    const loaded = asked.filter(file => file.bytes)
    console.info(`before the first step:\n${table(loaded)}`)
    const [bytes, requests] = [loaded.reduce((sum, one) => sum + one.bytes, 0) / 1e6, loaded.length]
    // one has seen the game before one comes back: what follows the arrival is there, too
    await play.page.waitForTimeout(10_000)
    const second = (await comeBack(play)) / 1000
    return [
      {
        name: 'from the address into the world at 4 Mbit/s',
        measured: `${first.toFixed(1)} s, ${bytes.toFixed(1)} MB in ${requests} requests`,
        compared: `${(bytes * 2).toFixed(1)} s that the line alone takes`,
        limit: '10 s, 2.2 MB',
        within: first <= 10 && bytes <= 2.2,
      },
      {
        name: 'the second visit',
        measured: `${second.toFixed(1)} s`,
        compared: `the first one ${first.toFixed(1)} s`,
        limit: '3 s',
        within: second <= 3,
      },
    ]
  } finally {
    await browser.close()
    await end()
  }
}
