import { join } from 'node:path'
import { build } from 'vite'
import type { Settings } from '../server/settings'
import { begin, computer, openBrowser, type Play, startServer, visit } from '../test/device'
import { countElements } from './elements'
import type { Inside } from './page/game'
import { workOf } from './page/run'

const root = join(import.meta.dirname, '..')

/** The game as it is played, but with an entry of its own, by which it can be read. */
async function buildGame(): Promise<string> {
  const page = join(root, 'dist/bench')
  await build({
    root,
    logLevel: 'error',
    build: { outDir: page, emptyOutDir: true },
    plugins: [
      {
        name: 'readable',
        transformIndexHtml: {
          order: 'pre',
          handler: html => html.replace('/src/app/start.ts', '/bench/page/game.ts'),
        },
      },
    ],
  })
  return page
}

/** Small and coarse, so that a machine without a graphics card soon has it drawn; the script has the same to do. */
const screen = { ...computer, viewport: { width: 400, height: 225 }, deviceScaleFactor: 0.25 }

/** A new character in the world, on a server of its own. */
export async function openGame(settings: Partial<Settings> = {}) {
  const { server, end } = await startServer({ ...settings, page: await buildGame() })
  const browser = await openBrowser()
  const play: Play = await visit(browser, server, screen)
  const { page } = play
  const work = await workOf(page)
  await page.exposeFunction('work', work)
  await play.open()
  const player = await begin(play, 'bench')
  /** Asks the game itself. */
  const ask = <K extends keyof Inside>(what: K, ...how: Parameters<Inside[K]>) =>
    page.evaluate(
      ([what, how]) =>
        (globalThis as unknown as { inside: Record<string, (...how: unknown[]) => unknown> }).inside[what]?.(
          ...how,
        ),
      [what, how] as const,
    ) as Promise<Awaited<ReturnType<Inside[K]>>>
  const session = await play.context.newCDPSession(page)
  /** What there is, after all that can be forgotten is. */
  const counts = async (): Promise<Record<string, number>> => {
    for (let i = 0; i < 3; i++) {
      // animations and observers let go of what they hold in a later frame
      await page.evaluate(() => new Promise(done => requestAnimationFrame(() => requestAnimationFrame(done))))
      await session.send('HeapProfiler.collectGarbage')
    }
    const { jsEventListeners } = await session.send('Memory.getDOMCounters')
    return { ...(await ask('counts')), elements: await countElements(session), handlers: jsEventListeners }
  }
  const megabytes = async () => (await session.send('Runtime.getHeapUsage')).usedSize / 1e6
  return {
    ...play,
    player,
    work,
    counts,
    megabytes,
    ask,
    async end() {
      await browser.close()
      await end()
    },
  }
}
