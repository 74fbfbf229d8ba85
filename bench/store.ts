// Measures how long the game stands still while it saves.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import type { Role } from '../server/base/Role'
import { Store } from '../server/disk/Store'

const PLAYERS = 300
/** The number of characters whose players are offline. */
const SLEEPERS = 1_000
/** How often the game saves. The results are the medians. */
const SAVES = 40

const item = (slot: number) => ({
  id: '290001',
  realId: `i${slot}`,
  count: 1,
  isBinded: 0,
  currentIndexX: 0,
  currentIndexY: slot,
})
/** A character that was played for weeks; its data takes 12 kB. */
const veteran = (id: string) => ({
  id,
  account: id,
  name: id,
  job: 1,
  sex: 1,
  lv: 50,
  exp: 0,
  created: 1,
  map: 'm1011',
  x: 1,
  y: 1,
  items: Array.from({ length: 100 }, (_, slot) => item(slot)),
  skills: Object.fromEntries(Array.from({ length: 30 }, (_, i) => [10_000 + i, { lv: 3, exp: 40 }])),
  pickUp: Array.from({ length: 100 }, (_, type) => ({ type, isPick: 1 })),
})

const median = (times: readonly number[]): number => times.toSorted((a, b) => a - b)[times.length >> 1] ?? 0
function timed(work: () => void): number {
  const from = performance.now()
  work()
  return performance.now() - from
}

/** Opens a new store with that many characters. */
function open(count: number) {
  const folder = mkdtempSync(join(tmpdir(), 'bench-'))
  const fresh = { openTime: 1, ahead: 0, maintenance: false, clientVersion: '1.0.0', lastRole: 0 }
  const store = new Store(folder, () => ({ ...fresh, accounts: {}, roles: {} }))
  const roles = Array.from({ length: count }, (_, i) => veteran(`r${i}`)) as unknown as Role[]
  for (const role of roles) store.kept.roles[role.id] = role
  store.save()
  const end = async () => {
    if (store.trouble) throw store.trouble
    await store.close()
    rmSync(folder, { recursive: true })
  }
  return { store, roles, end }
}

/** Saves while all players are in the world and do something. */
async function saveActivePlayers() {
  const { store, roles, end } = open(PLAYERS)
  const ids = roles.map(({ id }) => id)
  const times: number[] = []
  for (let i = 0; i < SAVES; i++) {
    // every player moves and gets experience, and every tenth one uses an item
    for (const [n, role] of roles.entries()) {
      role.x++
      role.exp += 5
      const used = role.items?.[i % 100]
      if (used && n % 10 === i % 10) used.count++
    }
    times.push(timed(() => store.save(ids)))
    // the server also syncs after every tenth save
    if (i % 10 === 9) void store.tend()
    await setTimeout(20)
  }
  const text = timed(() => JSON.stringify(store.kept))
  await end()
  const usual = median(times)
  const worst = Math.max(...times)
  return {
    name: `saving what ${PLAYERS} players in the world have done`,
    measured: `${usual.toFixed(1)} ms, at worst ${worst.toFixed(1)} ms`,
    compared: `one text of everybody ${text.toFixed(1)} ms, without writing it`,
    limit: 'at most 20 ms, a fifth of a turn',
    within: usual <= 20,
  }
}

/** Saves while nobody is in the world. The store then needn't look for changes in the characters. */
async function saveSleepers() {
  const { store, end } = open(SLEEPERS)
  /** The ms of a save. Without the ids of the present players, the store looks at all characters. */
  const save = (present?: string[]) =>
    median(Array.from({ length: SAVES }, () => timed(() => store.save(present))))
  const whole = save()
  const asleep = save([])
  await end()
  return {
    name: `saving while ${SLEEPERS} characters sleep`,
    measured: `${asleep.toFixed(1)} ms`,
    compared: `looking at all of them ${whole.toFixed(1)} ms`,
    limit: 'at most a third of that',
    within: asleep <= whole / 3,
  }
}

export default async () => [await saveActivePlayers(), await saveSleepers()]
