// The built game against a server of its own, as a player has it: `const game = await openGame()`.
import type { Browser } from 'playwright'
import { afterAll, expect, onTestFinished } from 'vitest'
import type { GameServer } from '../server/GameServer'
import type { Link } from '../server/Link'
import type { Settings } from '../server/settings'
import type { Player } from '../server/world/Player'
import * as devices from './device'
import { type Device, openBrowser, type Play, phone, startServer } from './device'

export { begin, computer, type Play, phone } from './device'

let browser: Promise<Browser> | undefined
afterAll(async () => (await browser)?.close())

/** A device with the game open on it. An error of the page fails the test. */
export async function openGame(settings: Partial<Settings> = {}, device: Device = phone): Promise<Play> {
  const { server, end } = await startServer(settings)
  onTestFinished(end)
  return visit(server, device)
}

/** One more device on the same server. */
export async function visit(server: GameServer, device: Device = phone): Promise<Play> {
  browser ??= openBrowser()
  const play = await devices.visit(await browser, server, device)
  const errors: string[] = []
  play.page.on('pageerror', error => errors.push(String(error.stack ?? error)))
  onTestFinished(async () => {
    await play.context.close()
    expect(errors).toEqual([])
  })
  await play.open()
  return play
}

/** The character with which an account plays, on another line than the `former` one. */
export async function playing(server: GameServer, account: string, former?: Link): Promise<Player> {
  const find = () =>
    [...server.game.players.values()].find(
      ({ role, link }) => role.account === account && link !== former && link?.isOpen,
    )
  await expect.poll(find).toBeTruthy()
  return find() as Player
}
