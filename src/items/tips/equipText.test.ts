import { beforeEach, expect, test } from 'vitest'
import type { TableName } from '../../config/DataConst'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { showSuitInfo } from '../sets/suitText'
import type { EquipRow } from '../tables'
import { item, itemAt, load, useItems } from '../things/items.fixture'
import type { ShownItem } from '../things/stock'
import { changesBy } from '../worn/comparison'
import { type Piece, pieceOf } from '../worn/piece'
import { equipText } from './equipText'

useItems()

/** Writes the colours of rich text as letters, so that expected texts can be read: G for reached, - for not reached. */
const colors: Record<string, string> = { '64EA1A': 'G', '888888': '-', FF9600: 'O', ff0202: 'R' }
const withColorLetters = (text: string) =>
  text
    .replaceAll('<br/>', '|')
    .replace(/<color=#(\w+)>/g, (_, color) => (colors[color] ? `{${colors[color]} ` : ''))
    .replace(/<[^>]*>/g, '')
const setRows = (table: TableName, rows: Record<string, object>) =>
  DataManager.setTable(table, Object.entries(rows) as never)

const gear = (itemId: string, columns: Partial<EquipRow> & Record<string, unknown> = {}): object => ({
  itemId,
  name: itemId,
  quality: 2,
  iconId: 'ring',
  typeMain: 2,
  otherIndex: 2,
  putSpace: 2,
  itemLv: 1,
  ...columns,
})
const setSlotLevels = (lists: Record<string, [weidu: number, lvs: number[]]>) => {
  for (const [name, [weidu, lvs]] of Object.entries(lists))
    Object.assign(GameAPI.me, { [name]: [{ weidu, lvs }] })
}
const textOf = (shown: ShownItem) => equipText(pieceOf(shown) as Piece)
const suitTextOf = (shown: ShownItem) => withColorLetters(showSuitInfo(pieceOf(shown) as Piece))

beforeEach(() => {
  setRows('ItemMACfg', {
    hpValue: { id: 'hpValue', name: '生命' },
    pAttackValue: { id: 'pAttackValue', name: '物攻' },
    mAttackValue: { id: 'mAttackValue', name: '魔攻' },
    baoJiRate: { id: 'baoJiRate', name: '暴击', isPercent: 1, shenzhuangColor: '#FF9600' },
  })
  setRows('EquipCfg', {
    A: gear('A', {
      mainAttr_0: 'publicAttackValue',
      mainAttr_0Pars: '10,20#30,40',
      mainAttr_1: 'hpValue',
      mainAttr_1Pars: '50',
    }),
    B: gear('B', { mainAttr_0: 'hpValue', mainAttr_0Pars: '80', itemLv: 5 }),
    C: gear('C', { putSpace: 3, itemLv: 3 }),
    D: gear('D', {
      typeMain: 11,
      otherIndex: 11,
      putSpace: 0,
      otherAttr_0: 'baoJiRate',
      otherAttr_0Pars: '0.05',
      star: 3,
    }),
    Q: gear('Q', { typeMain: 8, otherIndex: 8, putSpace: 1 }),
  })
})

test('the tip shows levels of a slot for the player’s own worn piece only', () => {
  setRows('EquipLianHunCfg', {
    1: { weiDu: 2, part: 2, id: 3, magic: ['hpValue', 'baoJiRate'], magicPars: [5, 0.01] },
  })
  setRows('StrenPlaceCfg', { 2: { attributeId: ['hpValue', 'mAttackValue'] } })
  setRows('StrenLvCfg', { 4: { part2: [100, 7] } })
  setRows('EquipShenZhuangCfg', { '2_2_6': { magicIds: ['hpValue'], magicPars1: [9] } })
  setSlotLevels({ jinglianList: [2, [0, 0, 3]], strenList: [2, [0, 0, 4]], zhuZaiList: [2, [0, 0, 6]] })
  load(item('A', 0), item('A', 2, {}, 2))

  const worn = textOf(itemAt(2, 2))
  const bag: ShownItem = itemAt(0)
  expect(worn.enchanted).toBe('(附魔3级)')
  expect(worn.main.map(({ text, enchanted }) => text + enchanted)).toEqual([
    '物攻：10-20',
    '生命：55+5',
    '暴击：1%+1%',
  ])
  expect(withColorLetters(worn.content)).toBe(
    '[强化属性]{G (强化+4级)|生命：100|[主宰属性]|生命：9|未绑定★可拍卖',
  )
  for (const other of [bag, { id: 'A' }, { ...itemAt(2, 2), realId: 'of somebody else' }]) {
    const { enchanted, content, main } = textOf(other)
    expect(enchanted).toBe('')
    expect(withColorLetters(content).replace(/.*绑定(★可拍卖)?/, '')).toBe('')
    expect(main.map(({ enchanted }) => enchanted)).toEqual(['', ''])
  }
})

test('random attributes of a piece have a section apart from the levels of its slot', () => {
  setSlotLevels({ strenList: [2, [0, 0, 4]], jinglianList: [2, []], zhuZaiList: [2, []] })
  const randomMagics = [{ type: 8, attribute: 'hpValue', amount: '7' }]
  load(item('A', 2, { randomMagics }, 2))
  expect(withColorLetters(textOf(itemAt(2, 2)).content)).toMatch(/^\[稀有属性\]\|生命：7\|\[强化属性\]/)
})

test('the comparison shows gains and losses without the levels of the slot', () => {
  setRows('EquipLianHunCfg', { 1: { weiDu: 2, part: 2, id: 3, magic: ['hpValue'], magicPars: [500] } })
  setSlotLevels({ jinglianList: [2, [0, 0, 3]] })
  const roll = { type: 8, attribute: 'baoJiRate', amount: '0.012' }
  load(item('A', 0), item('B', 1, { randomMagics: [roll] }), item('A', 2, {}, 2))
  const changes = (shown: ShownItem) =>
    changesBy(pieceOf(shown) as Piece, pieceOf(itemAt(2, 2)) as Piece).map(
      ({ name, amount, isGain }) => `${name}${isGain ? '+' : '-'}${amount}`,
    )
  expect(changes(itemAt(0))).toEqual([])
  expect(changes(itemAt(1))).toEqual(['生命+30', '暴击+1.2%', '物攻-15'])
})

test('the tip of a divine piece has stars, random attributes and the gem', () => {
  const shown = { id: 'D', realId: 'x', currentIndexX: 0, isBinded: 1, star: 3, bore: 1 }
  DataManager.setTable('ConstCfg', [['shenzhuangStar', { id: 'shenzhuangStar', value: 3 }]])
  const { stars, entries, content, content2, main } = textOf(shown)
  expect(stars.match(/start1/g)?.length).toBe(3)
  expect(stars.match(/start0/g)?.length).toBe(6)
  expect(main).toEqual([])
  expect(entries).toEqual([{ text: '3星  暴击:5%', color: '#FF9600', effect: 39 }])
  expect(withColorLetters(content)).toBe('|[词条属性]')
  expect(withColorLetters(content2)).toBe('[宝石属性]|{G 未镶嵌|{R 已绑定')
  DataManager.setTable('ConstCfg', [['shenzhuangStar', { id: 'shenzhuangStar', value: 4 }]])
  expect(withColorLetters(textOf(shown).content2)).toBe('{R 已绑定')
})

test("the tip shows what the first awakening gives, but nothing for other players' pieces", () => {
  setRows('EquipAwakenCfg', {
    '1_0': { level: 0, magicAttr: ['hpValue'], magicAttrPars: [5], desc1: '一', desc2: '二' },
  })
  expect(withColorLetters(textOf({ id: 'Q' }).content)).toBe(
    '[觉醒属性]{G (觉醒0级)|生命：5|[觉醒特质]|一|[觉醒技能]|二|{R 已绑定',
  )
  expect(withColorLetters(textOf({ id: 'Q', realId: 'x', currentIndexX: 8 }).content)).toBe('未绑定★可拍卖')
})

// ---- sets ----

test('a set counts pieces at least as good in the same slot, and shows the bonus for each number', () => {
  const stage = (id: string, suitType: number, more = {}) => ({
    id,
    equips: ['A', 'C'],
    name: `${suitType}件`,
    suitType,
    magic: ['hpValue'],
    magicPars: [suitType * 10],
    ...more,
  })
  setRows('EquipSuit2Cfg', {
    1: stage('1', 1, { taozhuangzongcheng: '[套装]' }),
    2: stage('2', 2, { desc: '齐' }),
  })
  load(item('B', 2, {}, 2))
  expect(suitTextOf({ id: 'A' })).toBe(
    '[套装]|{G A    C|1件{G (1/1)|{G 生命：10|2件{- (1/2)|{- 生命：20|{- 齐|',
  )
  load(item('B', 2, {}, 2), item('C', 3, {}, 2))
  expect(suitTextOf({ id: 'C' })).toBe(
    '[套装]|{G A    {G C|1件{G (1/1)|{G 生命：10|2件{G (2/2)|{G 生命：20|齐|',
  )
  expect(suitTextOf({ id: 'B' })).toBe('')
})

test("the dominion bonus counts the slots that are at least at the piece's level", () => {
  setRows('EquipShenZhuangSuitCfg', { '2_12': { tips: '技能' } })
  setSlotLevels({ zhuZaiList: [2, [1, 15, 12, 1, 1, 1, 1, 1, 1, 1]] })
  load(item('B', 2, {}, 2))
  const text = suitTextOf(itemAt(2, 2))
  expect(text).toContain('[主宰套装]|武器1级     {G 衣服15级    {G 头盔12级    |项链1级')
  expect(text).toContain('[主宰套装技能]{G (2/10)|{- 技能')
})

test('the amplification of a slot is the sum of its parts, with two decimals', () => {
  setRows('EquipShenZhuangCfg', { '2_2_1': { desc: '主宰加成', magicPars2: 0.035 } })
  setRows('EquipLianHunCfg', { 1: { weiDu: 2, part: 2, id: 1, desc: '附魔加成', magicPars2: 0.1 } })
  setSlotLevels({ zhuZaiList: [2, [0, 0, 1]], jinglianList: [2, [0, 0, 1]] })
  load(item('B', 2, {}, 2))
  expect(suitTextOf(itemAt(2, 2))).toMatch(
    /^\[增幅属性\]\{G \(头盔基础属性\+13\.50%\)\|主 {8}宰：主宰加成\|附 {8}魔：附魔加成\|/,
  )
})
