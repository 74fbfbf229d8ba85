import type { CDPSession } from 'playwright'
import { begin, openBrowser, type Play, phone, startServer, visit } from '../test/device'

/** A phone on the road: 4 Mbit/s, and so many ms there and back. */
const LINE = { offline: false, downloadThroughput: 500_000, uploadThroughput: 125_000, latency: 60 }

export interface Loaded {
  url: string
  bytes: number
}

/** Notes down all that comes over the line. */
export async function listen(session: CDPSession): Promise<Loaded[]> {
  const loaded: Loaded[] = []
  const urls = new Map<string, string>()
  await session.send('Network.enable')
  await session.send('Network.emulateNetworkConditions', LINE)
  session.on('Network.requestWillBeSent', ({ requestId, request }) => urls.set(requestId, request.url))
  session.on('Network.loadingFinished', ({ requestId, encodedDataLength: bytes }) => {
    const url = urls.get(requestId) ?? ''
    if (bytes && !url.startsWith('blob:')) loaded.push({ url, bytes })
  })
  return loaded
}

const secondsSince = (from: number): number => (performance.now() - from) / 1000

/** The land before the world begins to fade: the player stands there, and can go. */
const inWorld = async ({ page }: Play): Promise<void> => {
  await page.locator('.before-world').waitFor({ state: 'attached' })
  await page.locator('.before-world').waitFor({ state: 'detached', timeout: 120_000 })
}

/** With the account, server and character of the last time: three presses. */
async function comeBack(play: Play): Promise<void> {
  const { part, press, page, open } = play
  await open()
  await press(part('btnEnter').and(page.getByText('进入游戏')))
  await press(part('btnStart'))
  await inWorld(play)
}

/** From the address to the first step, among the characters that the server plays; then once more. */
export default async function arrival() {
  const { server, end } = await startServer({ bots: 12 })
  const browser = await openBrowser()
  try {
    const play = await visit(browser, server, phone)
    const loaded = await listen(await play.context.newCDPSession(play.page))
    let from = performance.now()
    await play.open()
    void begin(play, 'new').catch(() => {})
    await inWorld(play)
    const first = secondsSince(from)
    const [bytes, requests] = [loaded.reduce((sum, one) => sum + one.bytes, 0) / 1e6, loaded.length]
    from = performance.now()
    await comeBack(play)
    const second = secondsSince(from)
    return [
      {
        name: 'from the address into the world at 4 Mbit/s',
        measured: `${first.toFixed(1)} s, ${bytes.toFixed(1)} MB in ${requests} requests`,
        compared: `${(bytes * 2).toFixed(1)} s that the line alone takes`,
        limit: '10 s, 3 MB',
        within: first <= 10 && bytes <= 3,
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
