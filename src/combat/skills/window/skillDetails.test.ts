import { expect, test } from 'vitest'
import { JOB } from '../../../config/enums'
import { player, useFights } from '../../fights.fixture'
import { SkillManager } from '../SkillManager'
import { learnedAt, priceOf, requirementOf, talentsOf } from './skillDetails'
import { tipOf } from './skillTip'

useFights()

/** The half moon at a level, with `exp` practice, and what its row says otherwise. */
function halfMoon(lv: number, exp = 0, more = {}) {
  player(JOB.ZHANSHI, lv > 0 ? [`1001000${lv}`] : [])
  const skill = SkillManager.getAllLearnSkill().find(({ model }) => model.id === 10010)
  if (!skill) throw new Error('not listed')
  return { ...skill, exp, model: { ...skill.model, ...more } }
}
const plain = (text: string) => text.replaceAll(/<[^>]*>/g, '')
const enough = 10_000

test.each<[what: string, ...Parameters<typeof halfMoon>, string]>([
  ['practises', 1, 3, {}, ''],
  ['needs no book early', 1, enough, {}, ''],
  ['has still to practise', 4, 3, {}, ''],
  ['needs its book', 4, enough, {}, '升级需要《半月斩》'],
  ['can rise no more', 6, 0, {}, '技能已满级'],
  ['costs practice alone', 4, enough, { lvUpCost: ['spendShuLianDu'], lvUpCostPars: [5] }, ''],
  ['costs nothing', 4, enough, { lvUpCost: undefined }, ''],
  ['is led elsewhere', 4, 0, { link: '前往', linkPars: ['open', 'VipPanel'] }, '前往'],
  ['isn’t learned', 0, 0, { lvUpCostPars: [['290001', 2]] }, '激活需要回春丹*2'],
])('one that %s says what the next level takes', (_what, lv, exp, more, line) => {
  expect(plain(requirementOf(halfMoon(lv, exp, more)))).toBe(line)
})

test('a skill that comes by itself says from which level on', () => {
  expect(learnedAt(halfMoon(0))).toMatch(/^\d+级学会$/)
  expect(learnedAt(halfMoon(1))).toBe('')
})

test('a skill rises with practice, then with a book, and learns something special at the end', () => {
  expect(priceOf(halfMoon(1).model)).toEqual({ practice: 50 })
  expect(priceOf(halfMoon(4).model)).toEqual({ practice: 800, item: '390101', count: 1 })
  expect(talentsOf(5, halfMoon(5).model).map(({ from, isActive }) => [from, isActive])).toEqual([
    [4, true],
    [5, true],
    [6, false],
  ])
  const healing = SkillManager.getSkillCfgByLv(13070, 5)
  expect(healing && talentsOf(5, healing).map(({ from }) => from)).toEqual([2, 7, 12])
})

test.each([
  [-1, '未学习', '伤害为攻击的90%。'],
  [0, '未学习', '伤害为攻击的90%。'],
  [2, '2级', '伤害为攻击的99%。'],
  [6, '已满级', '伤害为攻击的135%。'],
])('a tip for level %s says "%s"', (lv, level, worth) => {
  const tip = tipOf({ id: 10010, lv })
  expect([tip?.level, tip?.cooldown, plain(tip?.text ?? '').includes(worth)]).toEqual([level, '1.7秒', true])
})
