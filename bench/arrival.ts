// Measures how long players take to get into the world on a mobile connection, and what they download.
import type { Locator } from 'playwright'
import { begin, openBrowser, type Play, phone, startServer, visit } from '../test/device'
import { type Line, recordDownloads, tableOf } from './downloads'

/** A mobile connection with 4 Mbit/s and a latency of 60 ms. */
const LINE: Line = { downloadThroughput: 500_000, uploadThroughput: 125_000, latency: 60 }

/**
 * Runs in the page: records when the picture before the world begins to fade, since the player can move from then on.
 * It must be recorded before the downloads that wait for this moment begin.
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

/** Returns to the world with the same account, server and character, which takes two taps. */
async function comeBack(play: Play): Promise<number> {
  const { part, page, open } = play
  const press = async (button: Locator) => {
    await button.waitFor()
    // `force`, since the buttons are still moving into their places
    await button.tap({ force: true })
  }
  // leaves the game first
  await page.goto('about:blank')
  const from = Date.now()
  await open()
  await press(part('btnEnter').and(page.getByText('进入游戏')))
  await press(part('btnStart'))
  return (await inWorld(play)) - from
}

/** Measures the first visit and the second one. */
export default async function arrival() {
  const { server, end } = await startServer({ bots: 12 })
  const browser = await openBrowser()
  try {
    const play = await visit(browser, server, phone)
    await play.context.addInitScript(noteArrival)
    const all = await recordDownloads(await play.context.newCDPSession(play.page), LINE)
    const from = Date.now()
    await play.open()
    // isn't awaited, since it goes on after the arrival. If it fails, `inWorld` reports it by its timeout
    void begin(play, 'new').catch(() => {})
    const arrived = await inWorld(play)
    const first = (arrived - from) / 1000
    // waits for files that were requested before the arrival, such as the picture of the ground
    const requested = [...all.values()].filter(file => file.from < arrived)
    while (requested.some(file => !file.isLoaded)) await play.page.waitForTimeout(100)
    const loaded = requested.filter(file => file.bytes)
    console.info(`before the first step:\n${tableOf(loaded)}`)
    const megabytes = loaded.reduce((sum, file) => sum + file.bytes, 0) / 1e6
    // gives the first visit time to load everything else
    await play.page.waitForTimeout(10_000)
    const second = (await comeBack(play)) / 1000
    return [
      {
        name: 'from the address into the world at 4 Mbit/s',
        measured: `${first.toFixed(1)} s, ${megabytes.toFixed(1)} MB in ${loaded.length} requests`,
        compared: `${(megabytes / (LINE.downloadThroughput / 1e6)).toFixed(1)} s that the connection alone takes`,
        limit: '5 s, 2 MB',
        within: first <= 5 && megabytes <= 2,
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
