import { expect, onTestFinished, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { JOB } from '../../config/enums'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { DIR, SUMMONED } from '../../world/figures/CritterConst'
import { addMonster, addPlayer, addRival, logOf, passTime, useFights } from '../fights.fixture'
import { casts } from '../skills/casting'
import { SkillControl } from '../skills/SkillControl'
import { SkillManager } from '../skills/SkillManager'
import { SelfControl } from './SelfControl'

useFights()

/** The skills that were cast, without their levels: the first five digits say which skill it is. */
const skillsCast = () =>
  logOf(ProtoId.C_601).map(([, body]) => (body as { skillId: string }).skillId.slice(0, 5))
const set = (key: string, value: 0 | 1) => UserConfigManager.userConfig.set(key, value)

test('the attacks that are learned and ready take turns', () => {
  addPlayer(JOB.ZHANSHI, ['10000001', '10030001'])
  const next = () => SkillControl.getAutoUseSkillId()
  expect([next(), next(), next()]).toEqual([10000, 10030, 10000])
  for (const id of [10000, 10030]) Object.assign(SkillManager.getSkill(id) ?? {}, { cdEndTime: Infinity })
  expect(next()).toBe(0)
})

test('a player without enough mana uses the attacks that need none', () => {
  const { self } = addPlayer(JOB.ZHANSHI, ['10000001', '10030001', '10010001'])
  self.setAttValue(ATT.net_mp, 5)
  expect([1, 2].map(() => SkillControl.getAutoUseSkillId())).toEqual([10000, 10000])
  self.setAttValue(ATT.net_mp, 6)
  expect([1, 2].map(() => SkillControl.getAutoUseSkillId())).toEqual([10030, 10000])
})

test.each([
  [{}, ['11000', '11050']],
  [{ fs_bingpaoxiao_set: 1, fs_leidianshu_set: 0 }, ['11040', '11050']],
  [{ fs_jiguangdianying_set: 1 }, ['11010', '11050']],
] as const)('a mage with the settings %j casts the attacks %j', (settings, queue) => {
  addPlayer(JOB.FASHI, ['11000001', '11010001', '11040001'])
  for (const [key, value] of Object.entries(settings)) set(key, value)
  SkillControl.initAutoQueue()
  expect(SkillControl.autoUseQueue).toEqual(queue)
})

interface Loan {
  id: string
  status: number
  lefttime: number
}
const lend = (skill: Loan) => SkillManager.onAddOrRemoveSkill({ ...skill, type: 0 })
const takeBack = (skill: Loan) => SkillManager.onAddOrRemoveSkill({ ...skill, type: 1 })

test('borrowed skills replace the player’s own attacks until they are taken back', () => {
  addPlayer(JOB.ZHANSHI, ['10000001'])
  const lent = { id: '10050001', status: 1, lefttime: 1000 }
  lend(lent)
  SkillControl.initAutoQueue()
  expect(SkillControl.autoUseQueue).toEqual(['10050'])
  // another borrowed skill replaces it
  const next = { ...lent, id: '10040001' }
  lend(next)
  takeBack(lent)
  expect(SkillControl.autoUseQueue).toEqual(['10040'])
  takeBack(next)
  expect(SkillControl.autoUseQueue).toHaveLength(4)
})

test('the default skill is the basic attack again after the chosen borrowed skill is taken back', () => {
  addPlayer(JOB.FASHI, ['11000001'])
  const lent = { id: '11010001', status: 1, lefttime: 1000 }
  lend(lent)
  set('fs_jiguangdianying_set', 1)
  SkillControl.setPublicSkill()
  expect(SkillControl.defaultSkillId).toBe(11010)
  takeBack(lent)
  expect(SkillControl.defaultSkillId).toBe(11000)
})

/** The base id of the skill that is cast automatically in the first frame. */
function firstCast(): string | undefined {
  passTime(20)
  return skillsCast()[0]
}

test('a missing shield is cast before any other skill', () => {
  const { self, data } = addPlayer(JOB.FASHI, ['11030001', '11050001'])
  addMonster('wolf', 22, 20)
  data.attackTargetId = data.targetId = 'wolf'
  expect(firstCast()).toBe('11030')
  self.buffData.set('1', { model: { id: 'FS_MoFaDun' }, count: 1 })
  passTime(860)
  expect(skillsCast()[1]).toBe('11050')
})

test('an automatic shield does not count as an attack by the player, a pressed skill does', () => {
  const { data } = addPlayer(JOB.FASHI, ['11030001', '11000001'])
  addMonster('wolf', 22, 20)
  data.targetId = 'wolf'
  const before = casts.lastAttackAt
  onTestFinished(() => void (casts.lastAttackAt = before))
  expect([firstCast(), casts.lastAttackAt]).toEqual(['11030', before])
  passTime(2_000)
  SkillControl.manaulUseSkill(11000)
  expect(casts.lastAttackAt).toBeGreaterThan(before)
})

test('a beast is summoned if none of the player’s own is near', () => {
  addPlayer(JOB.DAOSHI, ['12040001'])
  const called = { [ATT.net_monster_type]: SUMMONED, [ATT.net_template_id]: 'Zh100101' }
  addMonster('mine', 25, 20, { ...called, [ATT.net_owner_id]: 'me' })
  expect(firstCast()).toBeUndefined()
  addMonster('mine', 25, 20).setLogicPos(31, 20)
  addMonster('other', 21, 20, { ...called, [ATT.net_owner_id]: 'ann' })
  expect(firstCast()).toBe('12040')
})

test('the dragon is summoned before the tiger, which is only summoned while the dragon is switched off', () => {
  addPlayer(JOB.DAOSHI, ['12040001', '12070001'])
  expect(firstCast()).toBe('12070')
  // on a slow connection the dragon appears only now
  passTime(2_000)
  const called = { [ATT.net_monster_type]: SUMMONED, [ATT.net_owner_id]: 'me' }
  const dragon = addMonster('mine', 22, 20, { ...called, [ATT.net_template_id]: 'Zh100105' })
  passTime(15_000)
  expect(skillsCast()).toEqual(['12070'])
  set('ds_zhaohuangulong_auto', 0)
  dragon.setLogicPos(40, 20)
  passTime(20)
  expect(skillsCast()[1]).toBe('12040')
})

test('an automatic fight heals itself when life is low', () => {
  const { self, data } = addPlayer(JOB.FASHI, ['13170001'])
  self.setAttValue(ATT.net_maxhp, 100)
  self.setAttValue(ATT.net_hp, 40)
  expect(firstCast()).toBeUndefined()
  data.isAutoFighting = true
  SkillControl.checkAutoSkill()
  expect(skillsCast()).toEqual(['13170'])
})

test.each([
  ['no poison yet', 1, undefined, true],
  ['poison of one layer', 1, 1, false],
  ['poison of one layer, well known', 6, 1, true],
  ['poison of two layers, well known', 6, 2, false],
] as const)('poison: %s', (_what, lv, count, isDue) => {
  const { data } = addPlayer(JOB.DAOSHI, [`1201000${lv}`, '12000001'])
  const wolf = addMonster('wolf', 22, 20)
  if (count) wolf.buffData.set('1', { model: { id: 'DS_ShiDuShu' }, count })
  data.attackTargetId = data.targetId = 'wolf'
  expect(firstCast()).toBe(isDue ? '12010' : '12000')
})

test('a skill that is due but can’t be cast prevents later ones', () => {
  const { data } = addPlayer(JOB.DAOSHI, ['12020001', '12010001'])
  addMonster('friend', 22, 20, { [ATT.net_pk_relation]: 0 })
  data.targetId = 'friend'
  data.attackTargetId = 'friend'
  SkillControl.checkAutoSkill()
  expect(skillsCast()).toEqual([])
})

test('the invisibility spell ends the fight if it is pressed, but not if it is cast automatically', () => {
  const { data } = addPlayer(JOB.DAOSHI, ['12020001', '12000001'])
  SelfControl.getInstance().doCritterClick(addMonster('wolf', 22, 20))
  passTime(900)
  expect(skillsCast()).toEqual(['12020', '12000'])
  data.attackTargetId = null
  passTime(20_000)
  data.attackTargetId = 'wolf'
  SkillControl.manaulUseSkill(12020)
  expect(data.attackTargetId).toBe(null)
})

test('the half moon slash needs several enemies ahead, and is not used in automatic fights with free movement', () => {
  const { self, data } = addPlayer(JOB.ZHANSHI, ['10010001'])
  self.notifyTurnDir(DIR.DIR_RIGHT)
  addMonster('wolf', 21, 20)
  data.attackTargetId = 'wolf'
  SkillControl.checkAutoSkill()
  expect(skillsCast()).toEqual([])
  addRival('ann', 22, 21)
  data.isAutoFighting = true
  set('autoMove', 1)
  SkillControl.checkAutoSkill()
  expect(skillsCast()).toEqual([])
  set('autoMove', 0)
  SkillControl.checkAutoSkill()
  expect(skillsCast()).toEqual(['10010'])
})

test('the fire wall is cast on the tapped cell if that is within reach', () => {
  const { self } = addPlayer(JOB.FASHI, ['11020001'])
  SkillControl.useHuoqiang(30, 20)
  SkillControl.useHuoqiang(22, 20)
  SkillControl.useHuoqiang(22, 20)
  const expected = { releaseX: 22, releaseY: 20, targetX: 22, targetY: 20, angle: DIR.DIR_RIGHT, list: [] }
  expect(logOf(ProtoId.C_601).map(([, body]) => body)).toMatchObject([expected])
  expect([self.dir, SkillManager.isReady(11020)]).toEqual([DIR.DIR_RIGHT, false])
  expect(SelfControl.getInstance().needAutoMove).toBe(false)
})
