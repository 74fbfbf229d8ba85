// What fights feel like, measured on characters that play by themselves for an hour of the game's time.
import { expect, test } from 'vitest'
import { row } from '../content/tables'
import { ProtoId } from '../protocol/ids'
import type { JOB } from '../src/config/enums'
import { type Running, startServer } from './client.fixture'
import bag from './features/bag'
import drops from './features/drops'
import items from './features/use'
import { Bot } from './world/Bot'
import { distance } from './world/cells'
import { Drop } from './world/Drop'
import { Monster } from './world/Monster'
import { mayHarm } from './world/relations'

/** Does what a careful player does: hunts what suits its level, drinks, picks up, puts on what is better. */
class Learner extends Bot {
  override readonly isBot = false

  protected override prey(): Monster | undefined {
    const all = [...(this.region?.entities.values() ?? [])].filter(
      one => one instanceof Monster && mayHarm(this, one),
    ) as Monster[]
    const best = Math.max(1, ...all.map(one => one.lv).filter(lv => lv <= this.lv + 1 && lv < 20))
    const far = (one: Monster) =>
      distance(this, one) - (one.harm.has(this) ? 30 : 0) + (one.lv === best || all.length === 1 ? 0 : 300)
    return all.sort((a, b) => far(a) - far(b))[0]
  }

  override turn(now: number): void {
    super.turn(now)
    if (this.isDead) return
    const potion = this.role.items?.find(item => item.id === '290001')
    if (potion && this.hp < this.force.maxHp * 0.6 && (this.ready.get('hp') ?? 0) <= now)
      items.requests?.[ProtoId.C_502]?.(this, message(potion))
    const near = this.region?.near(this, { x: 8, y: 8 }) ?? []
    const list = near.filter(one => one instanceof Drop && one.isFor(this)).map(one => one.id)
    if (list.length) drops.requests?.[ProtoId.C_512]?.(this, { list })
    for (const item of this.role.items ?? []) {
      const gear = item.currentIndexX === 0 && row('EquipCfg', item.id)
      if (
        !gear ||
        gear.needLv === undefined ||
        gear.needLv > this.lv ||
        ![3, this.role.job].includes(gear.needJob ?? 3)
      )
        continue
      const worn = this.role.items?.find(
        one => one.currentIndexX === 2 && one.currentIndexY === gear.putSpace,
      )
      if ((row('EquipCfg', worn?.id ?? '')?.itemLv ?? 0) < gear.itemLv)
        bag.requests?.[ProtoId.C_551]?.(this, message(item))
    }
  }
}

const message = ({
  currentIndexX,
  currentIndexY,
  realId,
}: {
  currentIndexX: number
  currentIndexY: number
  realId: string
}) => ({
  ...{ intValue: currentIndexX, intValue2: currentIndexY, intValue3: -1, strValue: realId, strValue2: '' },
})

async function start(job: JOB, lv: number, map: string): Promise<Running & { learner: Learner }> {
  let seed = 7 + job
  const running = await startServer({ random: () => (seed = (seed * 48271) % 0x7fffffff) / 0x7fffffff })
  const { game } = running.server
  const role = { id: 'x', account: '', name: 'x', job, sex: 1, lv, exp: 0, created: 0, map, x: 70, y: 24 }
  const learner = new Learner(game, role)
  game.world.region(map, learner).put(learner, role)
  return { ...running, learner }
}

test('level 5 comes in the first minutes, level 20 in an hour', async () => {
  const { server, clock, learner } = await start(0, 1, 'm1021')
  const reached = new Map<number, number>()
  for (let minute = 1; minute <= 60; minute++) {
    for (let i = 0; i < 600; i++) {
      clock.time += 100
      server.game.turn()
    }
    reached.set(minute, learner.lv)
  }
  expect(reached.get(5)).toBeGreaterThanOrEqual(5)
  expect(reached.get(60)).toBeGreaterThanOrEqual(18)
  expect(reached.get(60)).toBeLessThanOrEqual(24)
}, 30_000)

test.each([0, 1, 2])('the boss takes job %i alone about two minutes', async job => {
  const { server, clock, learner } = await start(job, 20, 'm3011')
  const { region } = learner
  for (const one of region?.entities.values() ?? []) if (one !== learner) region?.leave(one)
  const boss = region?.spawn('102201', { x: learner.x + 4, y: learner.y })
  const begun = clock.time
  while (boss?.region && !learner.isDead && clock.time < begun + 300_000) {
    clock.time += 100
    server.game.turn()
  }
  expect([learner.isDead, boss?.isDead]).toEqual([false, true])
  expect((clock.time - begun) / 60_000).toBeGreaterThan(1.2)
  expect((clock.time - begun) / 60_000).toBeLessThan(3)
})
