// The healer and the lord of the city serve players who stand near them.
import { expect, test } from 'vitest'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

const OK = 0
/** 白芷, the healer, and 顾长青, the lord of the city. */
const HEALER = 'm1011046'
const LORD = 'm1011001'

async function start() {
  const { clock, join } = await startServer()
  const { client, player } = await join('ann')
  /** Puts the player next to a townsperson. */
  const goTo = (id: string) => {
    const { initX = 0, initY = 0 } = findRow('NpcCfg', id) ?? {}
    player.region?.place(player, initX, initY + 2)
  }
  return { clock, client, player, goTo }
}

test('the healer heals nearby players once a minute', async () => {
  const { clock, client, player, goTo } = await start()
  const heal = async () => (await client.result(ProtoId.C_28)).result
  player.role.hp = 1
  expect(await heal()).toBe(codeOf('e_far'))
  goTo(HEALER)
  await client.quiet()
  expect(await heal()).toBe(OK)
  expect((await client.next(ProtoId.S_603)).list).toEqual([
    { att: ATT.net_hp, text: String(player.force.maxHp) },
  ])
  clock.time += 10_000
  expect(await client.ask(ProtoId.C_29)).toEqual({ left: '50000' })
  expect(await heal()).toBe(codeOf('e_cd'))
})

test('the healer clears a red name for free after a wait, or at once for charms', async () => {
  const { client, player, goTo } = await start()
  const clearName = async (isHurried: number) => (await client.result(ProtoId.C_788, { isHurried })).result
  const clearForFree = () => clearName(0)
  const payForHurry = () => clearName(1)
  const price = 100
  goTo(HEALER)
  // a player without kills is refused, and can still have his name cleared afterwards
  expect(await clearForFree()).toBe(codeOf('e_clean'))
  player.role.pkValue = 20
  expect(await clearForFree()).toBe(OK)
  expect(player.role.pkValue).toBe(0)

  player.role.pkValue = 20
  expect(await clearForFree()).toBe(codeOf('e_cd'))
  expect(await payForHurry()).toBe(codeOf('e_gold'))
  player.role.gold = price + 50
  expect(await payForHurry()).toBe(OK)
  expect(await clearForFree()).toBe(OK)
  expect(player.role.gold).toBe(50)
})

test('the lord of the city pays a wage once a day', async () => {
  const { client, player, goTo } = await start()
  const claimWage = async () => (await client.result(ProtoId.C_787)).result
  expect(await claimWage()).toBe(codeOf('e_far'))
  expect(player.role.bindMoney ?? 0).toBe(0)
  goTo(LORD)
  await client.quiet()
  expect(await claimWage()).toBe(OK)
  const wage = player.role.bindMoney ?? 0
  expect(wage).toBeGreaterThan(0)
  // the red dot disappears
  expect((await client.next(ProtoId.S_603)).list).toContainEqual({ att: ATT.attr_daily_wage, text: '0' })
  expect(await claimWage()).toBe(codeOf('e_got'))
  expect(player.role.bindMoney).toBe(wage)
})
