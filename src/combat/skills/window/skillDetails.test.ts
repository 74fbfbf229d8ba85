import { expect, test } from 'vitest'
import { ITEM } from '../../../../content/items/ids'
import { JOB } from '../../../config/enums'
import { addPlayer, useFights } from '../../fights.fixture'
import { SkillManager } from '../SkillManager'
import { atLevel, SKILL } from '../skills.fixture'
import { learnedAtText, priceOf, requirementOf, talentsOf } from './skillDetails'
import { tipOf } from './skillTip'

useFights()

/** The half moon slash at a level (0: not learned), with `exp` practice and some changed columns of its row. */
function halfMoon(lv: number, exp = 0, columns = {}) {
  addPlayer(JOB.ZHANSHI, lv > 0 ? [atLevel(SKILL.halfMoon, lv)] : [])
  const skill = SkillManager.getAllLearnSkill().find(({ model }) => model.id === SKILL.halfMoon)
  if (!skill) throw new Error('not listed')
  return { ...skill, exp, model: { ...skill.model, ...columns } }
}
const plain = (text: string) => text.replaceAll(/<[^>]*>/g, '')
/** More practice than any level needs. */
const enough = 10_000
/** The book 《半月斩》, which teaches the half moon slash. */
const HALF_MOON_BOOK = '390101'

test.each<[what: string, ...Parameters<typeof halfMoon>, string]>([
  ['is being practised', 1, 3, {}, ''],
  ['needs no book at a low level', 1, enough, {}, ''],
  ['still needs practice', 4, 3, {}, ''],
  ['needs its book', 4, enough, {}, '升级需要《半月斩》'],
  ['has its highest level', 6, 0, {}, '技能已满级'],
  ['costs only practice', 4, enough, { lvUpCost: ['spendShuLianDu'], lvUpCostPars: [5] }, ''],
  ['costs nothing', 4, enough, { lvUpCost: undefined }, ''],
  ['has a link to another window', 4, 0, { link: '前往', linkPars: ['open', 'VipPanel'] }, '前往'],
  ['isn’t learned', 0, 0, { lvUpCostPars: [[ITEM.healingPotion, 2]] }, '激活需要回春丹*2'],
])('shows the requirement of the next level for a skill that %s', (_what, lv, exp, columns, line) => {
  expect(plain(requirementOf(halfMoon(lv, exp, columns)))).toBe(line)
})

test('shows the character level at which a skill is learned', () => {
  expect(learnedAtText(halfMoon(0))).toMatch(/^\d+级学会$/)
  expect(learnedAtText(halfMoon(1))).toBe('')
})

test('low levels cost practice, higher ones also a book, and the highest ones add talents', () => {
  expect(priceOf(halfMoon(1).model)).toEqual({ practice: 50 })
  expect(priceOf(halfMoon(4).model)).toEqual({ practice: 800, item: HALF_MOON_BOOK, count: 1 })
  expect(talentsOf(5, halfMoon(5).model).map(({ from, isActive }) => [from, isActive])).toEqual([
    [4, true],
    [5, true],
    [6, false],
  ])
  // the healing spell has more levels
  const healing = SkillManager.getSkillCfgByLv(SKILL.warriorHealing, 5)
  expect(healing && talentsOf(5, healing).map(({ from }) => from)).toEqual([2, 7, 12])
})

test.each([
  [-1, '未学习', '伤害为攻击的90%。'],
  [0, '未学习', '伤害为攻击的90%。'],
  [2, '2级', '伤害为攻击的99%。'],
  [6, '已满级', '伤害为攻击的135%。'],
])('a tip for level %s says "%s"', (lv, level, worth) => {
  const tip = tipOf({ id: SKILL.halfMoon, lv })
  expect([tip?.level, tip?.cooldown, plain(tip?.text ?? '').includes(worth)]).toEqual([level, '1.7秒', true])
})
