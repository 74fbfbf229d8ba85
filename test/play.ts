// Helpers for tests that play the built game in a browser: `const game = await openGame()`.
import type { Browser } from 'playwright'
import { expect, onTestFinished } from 'vitest'
import type { GameServer } from '../server/GameServer'
import type { Link } from '../server/Link'
import type { Settings } from '../server/settings'
import type { Player } from '../server/world/Player'
import * as devices from './device'
import { type Device, openBrowser, type Play, phone, startServer } from './device'

export { begin, computer, type Device, type Play, phone } from './device'

/** The browser that all devices of a test share. */
let browser: Promise<Browser> | undefined

/** Runs before the page is opened. */
type Prepare = (play: Play) => Promise<void>

/** Starts a server and opens the game on a device. An error in the page makes the test fail. */
export async function openGame(
  settings: Partial<Settings> = {},
  device: Device = phone,
  prepare?: Prepare,
): Promise<Play> {
  const { server, end } = await startServer(settings)
  onTestFinished(end)
  return visit(server, device, prepare)
}

/** Opens the game on another device, on the same server. */
export async function visit(server: GameServer, device: Device = phone, prepare?: Prepare): Promise<Play> {
  if (!browser) {
    const opened = openBrowser()
    browser = opened
    onTestFinished(async () => {
      browser = undefined
      await (await opened).close()
    })
  }
  // few pixels, since drawing without a graphics card is slow
  const play = await devices.visit(await browser, server, { deviceScaleFactor: 0.25, ...device })
  const errors: string[] = []
  play.page.on('pageerror', error => errors.push(String(error.stack ?? error)))
  onTestFinished(async ({ task }) => {
    if (task.result?.state === 'fail') console.error('text of the page:', await textOf(play))
    await play.context.close()
    expect(errors).toEqual([])
  })
  // saves processor time for tests that run at the same time
  await play.context.addInitScript(drawEvery, 45)
  await prepare?.(play)
  await play.open()
  return play
}

/** The text of the page, which helps to find out why a test failed. */
const textOf = ({ page }: Play): Promise<string> =>
  page.innerText('body').then(
    text => text.replace(/\s+/g, ' ').slice(0, 1000),
    error => String(error),
  )

/** Limits the game to one frame in `time` ms. The game itself runs at normal speed. */
function drawEvery(time: number): void {
  const next = requestAnimationFrame
  let last = 0
  globalThis.requestAnimationFrame = draw =>
    next(function wait(now) {
      // several functions can wait for the same frame, and have the same `now` then
      const isNextFrame = now !== last
      if (isNextFrame && now - last < time) return void next(wait)
      last = now
      draw(now)
    })
}

/** Waits until an account plays, over another connection than `former`. Returns its player. */
export async function playerOf(server: GameServer, account: string, former?: Link): Promise<Player> {
  const find = () =>
    [...server.game.players.values()].find(
      ({ role, link }) => role.account === account && link !== former && link?.isOpen,
    )
  await expect.poll(find).toBeTruthy()
  return find() as Player
}

type Direction = 'up' | 'down'
/** Moves the player's character in a direction until a condition is true. */
export type Lead = (play: Play, direction: Direction, until: () => boolean) => Promise<void>

/** Pixels by which the thumb pulls the joystick. */
const PULL = 40

/** Moves the character with the joystick. */
export const byThumb: Lead = async ({ page, context, part }, direction, until) => {
  const knob = await part('drag').boundingBox()
  if (!knob) throw new Error('there is no joystick')
  const fingers = await context.newCDPSession(page)
  const [x, y] = [knob.x + knob.width / 2, knob.y + knob.height / 2]
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    fingers.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', { x, y })
  await touch('touchMove', { x, y: direction === 'down' ? y + PULL : y - PULL })
  await expect.poll(until).toBe(true)
  await touch('touchEnd')
}

/** Signs in with a name, up to the choice of a server. */
export async function signIn({ part }: Play, name = 'ann'): Promise<void> {
  await part('edit').fill(name)
  await part('btnEnter').tap()
  await part('btnServer').waitFor()
}

/** The text of the message that is shown. */
export async function messageShown({ part }: Play): Promise<string> {
  return part('txtInfo').innerText()
}
