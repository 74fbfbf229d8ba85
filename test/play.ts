// The built game against a server of its own, as a player has it: `const game = await openGame()`.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type Browser, type BrowserContext, chromium, type Locator, type Page } from 'playwright'
import { afterAll, expect, onTestFinished } from 'vitest'
import { chromiumFlags, findChromium } from '../scripts/chromium.mjs'
import { GameServer } from '../server/GameServer'
import { fromEnvironment, type Settings } from '../server/settings'
import type { Player } from '../server/world/Player'

/** What the game is played on. */
export const phone = { viewport: { width: 844, height: 390 }, isMobile: true, hasTouch: true }
export const computer = { viewport: { width: 1334, height: 750 }, isMobile: false, hasTouch: false }
type Device = typeof phone

let browser: Promise<Browser> | undefined
afterAll(async () => (await browser)?.close())

export interface Play {
  server: GameServer
  /** Keeps what the player's browser stores. */
  context: BrowserContext
  page: Page
  /** The part with that name, where the scene has it in sight. */
  part(name: string): Locator
  /** By finger or mouse, whichever the device has. */
  press(part: Locator): Promise<void>
  /** Opens the game anew, with what the browser has kept. */
  open(query?: string): Promise<void>
}

/** A device with the game open on it. An error of the page fails the test. */
export async function openGame(settings: Partial<Settings> = {}, device: Device = phone): Promise<Play> {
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
  onTestFinished(async () => {
    await server.close()
    rmSync(data, { recursive: true, force: true })
  })
  return visit(server, device)
}

/** One more device, with a browser that has kept nothing yet. */
export async function visit(server: GameServer, device: Device = phone): Promise<Play> {
  const executablePath = findChromium()
  browser ??= chromium.launch({ ...(executablePath ? { executablePath } : {}), args: chromiumFlags })
  const context = await (await browser).newContext(device)
  const page = await context.newPage()
  const errors: string[] = []
  page.on('pageerror', error => errors.push(String(error.stack ?? error)))
  onTestFinished(async () => {
    await context.close()
    expect(errors).toEqual([])
  })
  const open = async (query = '') => {
    await page.goto(`http://127.0.0.1:${server.port}/${query}`)
  }
  await open()
  const part = (name: string) => page.locator(`[data-node="${name}"]:visible`)
  const press = (part: Locator) => (device.hasTouch ? part.tap() : part.click())
  return { server, context, page, open, part, press }
}

/** Signs in by a name, makes a character and lets it stand in the world. Hands back how the server knows it. */
export async function begin({ server, page, part, press }: Play, account: string): Promise<Player> {
  await part('edit').fill(account)
  await press(part('btnEnter'))
  await part('btnServer').waitFor()
  await press(part('btnEnter'))
  await press(part('btnSubmit'))
  const player = await playing(server, account)
  // the land before the world gives way to the map, and the greeting to whoever has read it
  await page.locator('.vista').waitFor({ state: 'detached' })
  await press(page.getByRole('button', { name: '确定' }))
  return player
}

/** The character with which an account plays; `before` is one that has left. */
export async function playing(server: GameServer, account: string, before?: Player): Promise<Player> {
  const find = () =>
    [...server.game.players.values()].find(
      player => player !== before && player.role.account === account && player.link?.isOpen,
    )
  await expect.poll(find).toBeTruthy()
  return find() as Player
}
