import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import type { Role } from '../server/Role'
import { Store } from '../server/Store'

const PLAYERS = 300
const SAVES = 40

const item = (slot: number) => ({
  id: '290001',
  realId: `i${slot}`,
  count: 1,
  isBinded: 0,
  currentIndexX: 0,
  currentIndexY: slot,
})
/** A player who has played for weeks: 12 kB. */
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

/** How long the world stands still each time that what everybody has done is saved. */
export default async function store() {
  const folder = mkdtempSync(join(tmpdir(), 'bench-'))
  const fresh = { openTime: 1, ahead: 0, maintenance: false, clientVersion: '1.0.0', lastRole: 0 }
  const store = new Store(folder, () => ({ ...fresh, accounts: {}, roles: {} }))
  const roles = Array.from({ length: PLAYERS }, (_, i) => veteran(`r${i}`)) as unknown as Role[]
  for (const role of roles) store.kept.roles[role.id] = role
  store.save()

  const times: number[] = []
  for (let i = 0; i < SAVES; i++) {
    // all walk and fight, each tenth uses something
    for (const [n, role] of roles.entries()) {
      role.x++
      role.exp += 5
      const used = role.items?.[i % 100]
      if (used && n % 10 === i % 10) used.count++
    }
    const from = performance.now()
    store.save()
    times.push(performance.now() - from)
    if (i % 10 === 9) void store.tend()
    await setTimeout(20)
  }
  if (store.trouble) throw store.trouble
  const from = performance.now()
  JSON.stringify(store.kept)
  const text = performance.now() - from
  await store.close()
  rmSync(folder, { recursive: true })
  const [usual = 0, worst = 0] = [times.sort((a, b) => a - b)[SAVES / 2], times.at(-1)]
  return [
    {
      name: `saving what ${PLAYERS} players in the world have done`,
      measured: `${usual.toFixed(1)} ms, at worst ${worst.toFixed(1)} ms`,
      compared: `one text of everybody ${text.toFixed(1)} ms, without writing it`,
      limit: 'at most 20 ms, a fifth of a turn',
      within: usual <= 20,
    },
  ]
}
