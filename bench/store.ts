import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Role } from '../server/Role'
import { Store } from '../server/Store'

const PLAYERS = 300
const ITEMS = 80

const item = (i: number) => ({
  ...{ id: '290001', realId: `${i}`, count: 1, isBinded: 0, lastTime: '', star: 0, lv: 0 },
  ...{ currentIndexX: 0, currentIndexY: i, randomMagics: [{ strValue: 'hpValue', intValue: 12 }] },
})

/** How long the world stands still while what 300 players have done in half a second is saved. */
export default async function store() {
  const folder = mkdtempSync(join(tmpdir(), 'bench-'))
  const fresh = { openTime: 1, ahead: 0, maintenance: false, clientVersion: '1.0.0', lastRole: 0 }
  const kept = new Store(folder, () => ({ ...fresh, accounts: {}, roles: {} }))
  for (let i = 0; i < PLAYERS; i++)
    kept.kept.roles[`r${i}`] = {
      id: `r${i}`,
      exp: 0,
      items: Array.from({ length: ITEMS }, (_, n) => item(n)),
    } as never
  kept.save()
  const times = (changed: number): number => {
    const runs = Array.from({ length: 20 }, () => {
      for (let i = 0; i < changed; i++) (kept.kept.roles[`r${i}`] as Role).exp++
      const from = performance.now()
      kept.save()
      return performance.now() - from
    })
    return runs.sort((a, b) => a - b)[10] ?? 0
  }
  const [all, some] = [times(PLAYERS), times(10)]
  kept.close()
  rmSync(folder, { recursive: true })
  return [
    {
      name: `saving what ${PLAYERS} players in the world have done`,
      measured: `${all.toFixed(1)} ms`,
      compared: `10 of them ${some.toFixed(1)} ms`,
      limit: 'at most 50 ms, half a turn',
      within: all <= 50,
    },
  ]
}
