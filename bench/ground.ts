// Measures what a player sees on a thin connection when he comes to a hunting ground for the first time: on a journey
// from the town, and with his first login on a new device. `npm run bench -- ground --files` also lists all downloads.
import type { CDPSession } from 'playwright'
import { table } from '../content/tables'
import { packLarge } from '../scripts/build.mjs'
import { seeded } from '../server/base/dice'
import { runCommand } from '../server/base/gmConsole'
import { fromEnvironment } from '../server/settings'
import { CITY } from '../src/world/map/mapIds'
import { begin, openBrowser, type Play, phone, startServer, visit } from '../test/device'
import { type Line, type Loaded, recordDownloads, tableOf, useLine } from './downloads'
import { buildGame } from './game'
import type { Ground, Seen, Sight } from './page/ground'
import { workOf } from './page/run'

/** A mobile connection with 0.8 Mbit/s and a latency of 150 ms. */
const THIN: Line = { downloadThroughput: 100_000, uploadThroughput: 25_000, latency: 150 }
/** A connection without limits. */
const FAST: Line = { downloadThroughput: -1, uploadThroughput: -1, latency: 0 }

const LEVEL = 70
const ACCOUNT = 'hunter'
/** Ms without any download after which the connection counts as idle. */
const IDLE = 5_000
/** The same for the town. It is longer, since the neighbouring maps are loaded some seconds after it. */
const SETTLED = 12_000
/** The most ms to wait for that. */
const PATIENCE = 240_000

/** What a player sees on a map, in the order in which it should appear, with the limit in seconds. */
const sights: Record<Sight, [name: string, limit?: number]> = {
  map: ['he stands on the map'],
  self: ['his own figure', 1],
  ground: ['the small picture of the ground', 3],
  sharp: ['sharp ground in the middle', 6],
  wholeGround: ['sharp ground everywhere'],
  monster: ['a monster'],
  stands: ['a monster with its own picture', 15],
  walks: ['a monster that can walk', 15],
  blow: ['a blow with its own moves'],
  allStand: ['all monsters with their own pictures'],
  allWalk: ['all monsters can walk'],
}

/** The server's clock, which begins at nine in the morning: at that time no event shows its window. */
function morning() {
  const { clock } = fromEnvironment()
  const shift = new Date().setHours(9, 0, 0, 0) - Date.now()
  return { ...clock, now: () => clock.now() + shift }
}

/**
 * Makes monsters harmless and hard to kill, so that the same ones stay in sight while their pictures are loaded, however
 * long that takes. Returns a function that ends this.
 */
function tameMonsters(): () => void {
  const tamed = table('MonsterCfg').map(row => [row, { ...row }] as const)
  for (const [row, { maxHp }] of tamed) Object.assign(row, { maxHp: maxHp * 1000, attack: 1 })
  return () => {
    for (const [row, usual] of tamed) Object.assign(row, usual)
  }
}

/** Few pixels, since drawing without a graphics card is slow. The same files are loaded. */
const device = { ...phone, deviceScaleFactor: 0.5 }

const inside = <K extends keyof Ground>({ page }: Play, name: K) =>
  page.evaluate(
    key => (globalThis as unknown as { inside: Record<string, () => unknown> }).inside[key]?.(),
    name,
  ) as Promise<Awaited<ReturnType<Ground[K]>>>

/** Waits until nothing has been loaded for a while. Returns when the last download ended. */
async function untilIdle({ page }: Play, files: ReadonlyMap<string, Loaded>, time = IDLE): Promise<number> {
  const end = Date.now() + PATIENCE
  const last = () =>
    Math.max(0, ...[...files.values()].map(({ isLoaded, to }) => (isLoaded ? to : Date.now())))
  while (Date.now() < end && Date.now() - last() < time) await page.waitForTimeout(500)
  return last()
}

/** Signs in on a device that knows neither the account nor any file. */
async function signIn({ part, press, open }: Play): Promise<void> {
  await open()
  await part('edit').fill(ACCOUNT)
  await press(part('btnEnter'))
  await part('btnServer').waitFor()
  await press(part('btnEnter'))
  await press(part('btnStart'))
}

const seconds = (ms: number): string => (ms / 1000).toFixed(1)
/** The time until something was seen, which may be never. */
const wait = (ms: number): string => (Number.isFinite(ms) ? `${seconds(ms)} s` : 'never')
const kilobytes = (files: readonly Loaded[]): number =>
  files.reduce((sum, { bytes }) => sum + bytes, 0) / 1000

/** Prints when the player saw what after `from`, and what was loaded for it. Returns rows for the output. */
function report(
  title: string,
  from: number,
  arrived: number,
  seen: Partial<Record<Sight, Seen>>,
  loaded: Loaded[],
) {
  console.info(`${title}:\n   since the press   on the map   the line alone`)
  return (Object.keys(sights) as Sight[]).flatMap(sight => {
    const [name, limit] = sights[sight]
    const { at = Number.NaN, files = [] } = seen[sight] ?? {}
    const needed = kilobytes(loaded.filter(({ url }) => files.includes(url)))
    // one way to the server and back for the journey, and another for the files
    const alone = (needed * 1000) / (THIN.downloadThroughput / 1000) + 2 * THIN.latency
    const columns = [at - from, at - arrived, alone].map(ms => wait(ms).padStart(14))
    console.info(`${columns.join('')}  ${name} (${needed.toFixed(0)} kB)`)
    if (!limit) return []
    return {
      name: `${title}, ${name}`,
      measured: wait(at - arrived),
      compared: `${seconds(alone)} s that the connection alone takes`,
      limit: `${limit} s`,
      within: at - arrived <= limit * 1000,
    }
  })
}

/** Lists downloads in the order in which they were complete. */
function list(loaded: readonly Loaded[], from: number): void {
  for (const { url, bytes, from: begun, to } of [...loaded].sort((a, b) => a.to - b.to))
    console.info(
      `${seconds(begun - from).padStart(7)} - ${seconds(to - from).padStart(5)} s ${(bytes / 1000).toFixed(1).padStart(7)} kB  ${new URL(url).pathname}`,
    )
}

export default async function ground() {
  const page = await buildGame('ground')
  await packLarge([page])
  const untame = tameMonsters()
  const { server, end } = await startServer({ page, bots: 12, random: seeded(7), clock: morning() })
  const browser = await openBrowser()
  /** Opens the game on a new device. */
  const openDevice = async (line: Line) => {
    const play = await visit(browser, server, device)
    const session: CDPSession = await play.context.newCDPSession(play.page)
    const all = await recordDownloads(session, line)
    return { play, session, all, work: await workOf(play.page) }
  }
  /** Measures a way to the hunting ground, until nothing more is loaded. */
  const measure = async (
    title: string,
    { play, all, work }: Awaited<ReturnType<typeof openDevice>>,
    go: () => Promise<number>,
  ) => {
    const before = (await work()).all
    const from = await go()
    while (!(await inside(play, 'look').catch(() => null))?.seen.map) await play.page.waitForTimeout(500)
    const idle = await untilIdle(play, all)
    const { seen, slid, map } = await inside(play, 'look')
    const loaded = [...all.values()].filter(file => file.from >= from && file.bytes)
    const rows = report(title, from, seen.map?.at ?? Number.NaN, seen, loaded)
    const busy = ((await work()).all - before) / (Date.now() - from)
    console.info(
      `monsters moved for ${slid.toFixed(1)} s without moving their legs; the connection was idle on ${map} after ${seconds(idle - from)} s and ${(kilobytes(loaded) / 1000).toFixed(1)} MB; the processor was busy for ${(busy * 100).toFixed(0)} % of the time\n${tableOf(loaded)}`,
    )
    if (process.argv.includes('--files')) list(loaded, from)
    return { rows, megabytes: kilobytes(loaded.filter(file => file.from < (seen.map?.at ?? 0))) / 1000 }
  }
  try {
    const first = await openDevice(FAST)
    await first.play.open()
    const player = await begin(first.play, ACCOUNT)
    runCommand({ game: server.game, link: player.link }, `gmgrown ${LEVEL}`)
    await first.play.context.close()

    const town = await openDevice(FAST)
    await signIn(town.play)
    await town.play.page.locator('.vista').waitFor({ state: 'detached' })
    await untilIdle(town.play, town.all, SETTLED)
    if (player.place.map !== CITY) throw new Error(`he is on ${player.place.map}`)
    await useLine(town.session, THIN)
    const journey = await measure('the first journey to a hunting ground', town, () =>
      inside(town.play, 'hunt'),
    )
    await town.play.context.close()

    const newDevice = await openDevice(THIN)
    const login = await measure('the first login on a hunting ground', newDevice, async () => {
      const from = Date.now()
      await signIn(newDevice.play)
      return from
    })
    return [
      ...journey.rows,
      ...login.rows,
      {
        name: 'downloads before the first step on a hunting ground',
        measured: `${login.megabytes.toFixed(1)} MB`,
        compared: `${(login.megabytes / (THIN.downloadThroughput / 1e6)).toFixed(0)} s that the connection alone takes`,
        limit: '2 MB',
        within: login.megabytes <= 2,
      },
    ]
  } finally {
    await browser.close()
    await end()
    untame()
  }
}
