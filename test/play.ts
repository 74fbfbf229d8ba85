// The built game against a server of its own, as a player has it: `const game = await openGame()`.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright'
import { afterAll, expect, onTestFinished } from 'vitest'
import { chromiumFlags, findChromium } from '../scripts/chromium.mjs'
import { GameServer } from '../server/GameServer'
import { fromEnvironment, type Settings } from '../server/settings'

const phone = { viewport: { width: 844, height: 390 }, isMobile: true, hasTouch: true }

let browser: Promise<Browser> | undefined
afterAll(async () => (await browser)?.close())

export interface Play {
  server: GameServer
  /** Keeps what the player's browser stores. */
  context: BrowserContext
  page: Page
  /** The part with that name, where the scene has it in sight. */
  part(name: string): ReturnType<Page['locator']>
  /** Opens the game anew, with what the browser has kept. */
  open(query?: string): Promise<void>
}

/** A phone with the game open on it. An error of the page fails the test. */
export async function openGame(settings: Partial<Settings> = {}): Promise<Play> {
  const data = mkdtempSync(join(tmpdir(), 'play-'))
  const server = await GameServer.start({
    ...fromEnvironment(),
    port: 0,
    crossPort: 0,
    data,
    typedLogin: true,
    // nobody else takes names or stands in the way
    bots: 0,
    log: () => {},
    ...settings,
  })
  const executablePath = findChromium()
  browser ??= chromium.launch({ ...(executablePath ? { executablePath } : {}), args: chromiumFlags })
  const context = await (await browser).newContext(phone)
  const page = await context.newPage()
  const errors: string[] = []
  page.on('pageerror', error => errors.push(String(error.stack ?? error)))
  onTestFinished(async () => {
    await context.close()
    await server.close()
    rmSync(data, { recursive: true, force: true })
    expect(errors).toEqual([])
  })
  const open = async (query = '') => {
    await page.goto(`http://127.0.0.1:${server.port}/${query}`)
  }
  await open()
  return { server, context, page, open, part: name => page.locator(`[data-node="${name}"]:visible`) }
}
