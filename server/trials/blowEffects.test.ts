// Special effects of attacks, and learning skills.
import { expect, test } from 'vitest'
import { table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import type { BlowEffects } from '../../src/combat/tables'
import { Attack_Result } from '../../src/config/enums'
import { countOf, give } from '../base/goods/bag'
import { setLevel } from '../base/growth/character'
import { codeOf } from '../base/Refusal'
import { cast } from '../world/cast'
import { atLevel, HIT_TYPE, learn, MONSTER, SKILL, startFight, withoutLevel } from './fight.fixture'

/** The value of `yiJi` in messages for a deadly blow. */
const DEADLY = 3

/** Gives a fighter effects, with their chances or, for `drain` and `flays`, their strength in percent. */
const setEffects = (fighter: object, effects: BlowEffects) =>
  Object.defineProperty(fighter, 'blowEffects', { value: effects, configurable: true })

test('attacks can be lucky or deadly, heal the attacker, be blocked, or be answered', async () => {
  const { gm, player, dummy, use, pass } = await startFight()
  const boss = dummy(MONSTER.oxGeneral, 51, 50)
  /** Attacks the boss. Returns the message with the hits. */
  const blow = async () => {
    pass(2_000)
    use(SKILL.slash, boss)
    return gm.next(ProtoId.S_601)
  }
  const usual = boss.hp - Number((await blow()).list[0]?.curHp)
  setEffects(player, { lucky: 100, deadly: 100, drain: 100 })
  player.hp = 10
  // no life may come back but by the attack
  player.recoversAt = Number.POSITIVE_INFINITY
  const before = boss.hp
  const [hit, drained] = (await blow()).list
  expect(hit).toMatchObject({ id: boss.id, lucky: 1, yiJi: DEADLY })
  const damage = before - boss.hp
  // a deadly blow does three times the usual damage, and a lucky one adds to that
  expect(damage).toBeGreaterThan(usual * 3)
  expect(drained).toMatchObject({ id: gm.id, attackResult: Attack_Result.XIXUE, curHp: player.hp })
  expect(player.hp).toBe(Math.min(player.force.maxHp, 10 + damage))

  setEffects(player, {})
  setEffects(boss, { immune: 100 })
  expect((await blow()).list).toMatchObject([{ attackResult: Attack_Result.MIANYI, curHp: boss.hp }])

  // a shield that one attack raises blocks it and the next two
  setEffects(boss, { shields: 100 })
  const isBlocked = async () => (await blow()).list[0]?.attackResult === Attack_Result.MIANYI
  expect(await isBlocked()).toBe(true)
  setEffects(boss, {})
  expect(await isBlocked()).toBe(true)
  expect(await isBlocked()).toBe(true)
  expect(await isBlocked()).toBe(false)

  setEffects(boss, { strikesBack: 100 })
  const life = player.hp
  expect((await blow()).list).toMatchObject([
    { id: boss.id, type: HIT_TYPE.strikesBack, x: player.x, y: player.y },
  ])
  const answer = await gm.next(ProtoId.S_620)
  expect(answer).toMatchObject({ id: gm.id, damage: String(life - player.hp) })
})

// 长刃 takes a percentage of the target's maximum life, but at most a tenth of the attacker's strength
test('flaying takes a part of the target’s maximum life, but at most a tenth of the attack', async () => {
  const { gm, player, dummy, use, pass } = await startFight()
  const boss = dummy(MONSTER.oxGeneral, 51, 50)
  const attack = 1000
  player.force.attack = [attack, attack]
  setEffects(player, { flays: 0.5 })
  const flayed = async (life: number) => {
    boss.force.maxHp = life
    boss.hp = life
    pass(2_000)
    use(SKILL.slash, boss)
    const [hit] = (await gm.next(ProtoId.S_601)).list
    // the total damage also contains the ordinary part
    expect(life - boss.hp).toBeGreaterThan(hit?.daoDaoQieGe ?? 0)
    return hit?.daoDaoQieGe
  }
  // half a percent
  expect(await flayed(10_000)).toBeCloseTo(50, -1)
  expect(await flayed(1e9)).toBeLessThanOrEqual(attack / 10)
})

test('a pulled target ends up next to the attacker', async () => {
  const { gm, player, say, dummy, use } = await startFight()
  say(`gmskill;${withoutLevel(SKILL.pull)}`)
  const boss = dummy(MONSTER.wolf, 55, 50)
  use(SKILL.pull, boss)
  expect((await gm.next(ProtoId.S_601)).list).toMatchObject([
    { id: boss.id, type: HIT_TYPE.pulled, x: 51, y: 50 },
  ])
  expect(boss).toMatchObject({ x: 51, y: 50 })
  expect(player.x).toBe(50)

  // a pull without damage isn't shown as dodged
  const drag = table('SkillCfg').find(({ pull, power }) => pull && !power)
  boss.shift({ x: 55, y: 50 })
  if (drag) cast(boss, drag, { x: 50, y: 50, target: player })
  // -1: the life stays as it is
  const unhurt = { attackResult: Attack_Result.SUCCESS, curHp: -1 }
  expect((await gm.next(ProtoId.S_601)).list).toMatchObject([
    { id: player.id, type: HIT_TYPE.pulled, ...unhurt },
  ])
})

/** The book that teaches the basic attacks. */
const SLASH_BOOK = '390100'

test('a skill book works only after enough practice, and is only used up then', async () => {
  const { gm, player } = await startFight()
  give(player, SLASH_BOOK, 2)
  /** Reads a book. Returns the result, the books that are left, and the level of the skill. */
  const read = async () => {
    const {
      currentIndexX: container,
      currentIndexY: slot,
      realId,
    } = player.role.items?.find(({ id }) => id === SLASH_BOOK) ?? {}
    const reply = await gm.result(ProtoId.C_502, { container, slot, realId })
    return {
      result: reply.result,
      books: countOf(player, SLASH_BOOK),
      level: player.role.skills?.[withoutLevel(SKILL.slash)]?.lv,
    }
  }
  // the first levels take only practice, and no book
  expect(await read()).toEqual({ result: codeOf('e_skill_early'), books: 2, level: 1 })
  // the fifth level takes 800 points of practice
  learn(player, SKILL.slash, 4, 799)
  expect(await read()).toEqual({ result: codeOf('e_skill_practice'), books: 2, level: 4 })
  learn(player, SKILL.slash, 4, 800)
  expect(await read()).toEqual({ result: 0, books: 1, level: 5 })
  expect(await read()).toEqual({ result: codeOf('e_skill_practice'), books: 1, level: 5 })
  // the window of skills can also use the book
  learn(player, SKILL.slash, 5, 9_999)
  expect((await gm.result(ProtoId.C_607, { id: atLevel(SKILL.slash, 5), count: 1 })).result).toBe(0)
  expect(countOf(player, SLASH_BOOK)).toBe(0)
  expect(player.role.skills?.[withoutLevel(SKILL.slash)]).toEqual({ lv: 6, exp: 0 })
  expect((await gm.result(ProtoId.C_607, { id: atLevel(SKILL.slash, 6), count: 1 })).result).toBe(
    codeOf('e_notget'),
  )
})

test('a beginner’s title gives more practice for each use of a skill', async () => {
  const { gm, player, dummy, use } = await startFight()
  // gives the title, which adds 0.2 points. Chance decides about fractions: with the random number 0.8 he gets a whole
  // point more.
  setLevel(player, 40)
  player.game.settings.random = () => 0.8
  await gm.quiet()
  use(SKILL.slash, dummy(MONSTER.oxGeneral, 51, 50))
  expect(await gm.next(ProtoId.S_615)).toMatchObject({ id: SKILL.slash, exp: 2 })
})
