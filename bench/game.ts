// Opens the game for benchmarks, and reads its state.
import { join } from 'node:path'
import { build } from 'vite'
import type { Settings } from '../server/settings'
import { begin, computer, openBrowser, type Play, startServer, visit } from '../test/device'
import { countElements } from './elements'
import type { Inside } from './page/game'
import { workOf } from './page/run'

const root = join(import.meta.dirname, '..')

/** Builds the game with an entry script of the folder `page`, through which benchmarks can read its state. */
export async function buildGame(entry = 'game'): Promise<string> {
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
          handler: html => html.replace('/src/app/start.ts', `/bench/page/${entry}.ts`),
        },
      },
    ],
  })
  return page
}

/** A small screen with few pixels, since drawing without a graphics card is slow. The scripts do the same work. */
const screen = { ...computer, viewport: { width: 400, height: 225 }, deviceScaleFactor: 0.25 }

/** Opens the game with a new character, on its own server. */
export async function openGame(settings: Partial<Settings> = {}) {
  const { server, end } = await startServer({ ...settings, page: await buildGame() })
  const browser = await openBrowser()
  const play: Play = await visit(browser, server, screen)
  const { page } = play
  const work = await workOf(page)
  await page.exposeFunction('work', work)
  await play.open()
  const player = await begin(play, 'bench')
  /** Calls a function of `page/game.ts` in the page. */
  const ask = <K extends keyof Inside>(name: K, ...args: Parameters<Inside[K]>) =>
    page.evaluate(
      ([key, values]) =>
        (globalThis as unknown as { inside: Record<string, (...args: unknown[]) => unknown> }).inside[key]?.(
          ...values,
        ),
      [name, args] as const,
    ) as Promise<Awaited<ReturnType<Inside[K]>>>
  const session = await play.context.newCDPSession(page)
  /** The numbers of objects in the page, after garbage collection. */
  const counts = async (): Promise<Record<string, number>> => {
    // animations and observers release their objects only in a later frame, so one collection isn't enough
    for (let i = 0; i < 3; i++) {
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
