import { beforeEach, expect, test } from 'vitest'
import type { TableName } from '../../config/DataConst'
import { DataManager } from '../../config/DataManager'
import { EquipMagicType } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { showSuitInfo } from '../sets/suitText'
import { ItemIndex } from '../things/ItemConst'
import { gearRow, item, itemAt, load, useItems, wornItem } from '../things/items.fixture'
import type { ShownItem } from '../things/stock'
import { changesBy } from '../worn/comparison'
import { type Piece, pieceOf } from '../worn/piece'
import { equipText } from './equipText'

useItems()

/** The slot of helmets, to which most pieces of these tests belong, and that of necklaces. */
const [HELMET, NECKLACE] = [2, 3]
const { equip, shengqi, shenzhuang } = ItemIndex

const colors: Record<string, string> = { '64EA1A': 'G', '888888': '-', FF9600: 'O', ff0202: 'R' }
/**
 * Writes the colours of rich text as letters, and the end of a line as "|", so that expected texts can be read: G is
 * green (reached), - grey (not reached), O orange, and R red.
 */
const withColorLetters = (text: string) =>
  text
    .replaceAll('<br/>', '|')
    .replace(/<color=#(\w+)>/g, (_, color) => (colors[color] ? `{${colors[color]} ` : ''))
    .replace(/<[^>]*>/g, '')
const setRows = (table: TableName, rows: Record<string, object>) =>
  DataManager.setTable(table, Object.entries(rows) as never)

/**
 * Sets the levels of the slots of ordinary gear, from the weapon on: `jinglianList` is for enchanting, `strenList` for
 * strengthening, and `zhuZaiList` for dominion.
 */
const setSlotLevels = (
  lists: Partial<Record<'jinglianList' | 'strenList' | 'zhuZaiList', readonly number[]>>,
) => {
  for (const [name, lvs] of Object.entries(lists))
    Object.assign(GameAPI.me, { [name]: [{ weidu: equip, lvs }] })
}
/** A list in which only helmets have a level. */
const forHelmet = (level: number): number[] => [0, 0, level]
const textOf = (shown: ShownItem) => equipText(pieceOf(shown) as Piece)
const suitTextOf = (shown: ShownItem) => withColorLetters(showSuitInfo(pieceOf(shown) as Piece))

beforeEach(() => {
  setRows('ItemMACfg', {
    hpValue: { id: 'hpValue', name: '生命' },
    pAttackValue: { id: 'pAttackValue', name: '物攻' },
    mAttackValue: { id: 'mAttackValue', name: '魔攻' },
    baoJiRate: { id: 'baoJiRate', name: '暴击', isPercent: 1, shenzhuangColor: '#FF9600' },
  })
  // A and B are helmets, C is a necklace, D a divine piece, and Q a holy artifact. The attack of A
  // (`publicAttackValue`) is 10 to 20 for warriors, such as the player, and 30 to 40 for mages
  setRows('EquipCfg', {
    A: gearRow('A', {
      mainAttr_0: 'publicAttackValue',
      mainAttr_0Pars: '10,20#30,40',
      mainAttr_1: 'hpValue',
      mainAttr_1Pars: '50',
    }),
    B: gearRow('B', { mainAttr_0: 'hpValue', mainAttr_0Pars: '80', itemLv: 5 }),
    C: gearRow('C', { putSpace: NECKLACE, itemLv: 3 }),
    D: gearRow('D', {
      typeMain: shenzhuang,
      otherIndex: shenzhuang,
      putSpace: 0,
      otherAttr_0: 'baoJiRate',
      otherAttr_0Pars: '0.05',
      star: 3,
    }),
    Q: gearRow('Q', { typeMain: shengqi, otherIndex: shengqi, putSpace: 1 }),
  })
})

test('the tip shows levels of a slot for the player’s own worn piece only', () => {
  setRows('EquipLianHunCfg', {
    1: { weiDu: equip, part: HELMET, id: 3, magic: ['hpValue', 'baoJiRate'], magicPars: [5, 0.01] },
  })
  setRows('StrenPlaceCfg', { [HELMET]: { attributeId: ['hpValue', 'mAttackValue'] } })
  setRows('StrenLvCfg', { 4: { [`part${HELMET}`]: [100, 7] } })
  setRows('EquipShenZhuangCfg', { [`${equip}_${HELMET}_6`]: { magicIds: ['hpValue'], magicPars1: [9] } })
  setSlotLevels({ jinglianList: forHelmet(3), strenList: forHelmet(4), zhuZaiList: forHelmet(6) })
  load(item('A', 0), wornItem('A', HELMET))

  const worn = textOf(itemAt(HELMET, equip))
  const inBag: ShownItem = itemAt(0)
  expect(worn.enchanted).toBe('(附魔3级)')
  // the second values are the share of the enchantment, which alone gives the critical hits
  expect(worn.main.map(({ text, enchanted }) => text + enchanted)).toEqual([
    '物攻：10-20',
    '生命：55+5',
    '暴击：1%+1%',
  ])
  expect(withColorLetters(worn.content)).toBe(
    '[强化属性]{G (强化+4级)|生命：100|[主宰属性]|生命：9|未绑定★可拍卖',
  )
  const onlyShown = { id: 'A' }
  const ofAnotherPlayer = { ...itemAt(HELMET, equip), realId: 'of another player' }
  for (const other of [inBag, onlyShown, ofAnotherPlayer]) {
    const { enchanted, content, main } = textOf(other)
    expect(enchanted).toBe('')
    // there is no text but whether the piece is bound
    expect(withColorLetters(content).replace(/.*绑定(★可拍卖)?/, '')).toBe('')
    expect(main.map(attribute => attribute.enchanted)).toEqual(['', ''])
  }
})

test('random attributes of a piece have a section apart from the levels of its slot', () => {
  setSlotLevels({ strenList: forHelmet(4) })
  const randomMagics = [{ type: EquipMagicType.EquipXingxiuMagic, attribute: 'hpValue', amount: '7' }]
  load(wornItem('A', HELMET, { randomMagics }))
  expect(withColorLetters(textOf(itemAt(HELMET, equip)).content)).toMatch(
    /^\[稀有属性\]\|生命：7\|\[强化属性\]/,
  )
})

test('the comparison shows gains and losses without the levels of the slot', () => {
  setRows('EquipLianHunCfg', {
    1: { weiDu: equip, part: HELMET, id: 3, magic: ['hpValue'], magicPars: [500] },
  })
  setSlotLevels({ jinglianList: forHelmet(3) })
  const roll = { type: EquipMagicType.EquipXingxiuMagic, attribute: 'baoJiRate', amount: '0.012' }
  load(item('A', 0), item('B', 1, { randomMagics: [roll] }), wornItem('A', HELMET))
  const changes = (shown: ShownItem) =>
    changesBy(pieceOf(shown) as Piece, pieceOf(itemAt(HELMET, equip)) as Piece).map(
      ({ name, amount, isGain }) => `${name}${isGain ? '+' : '-'}${amount}`,
    )
  expect(changes(itemAt(0))).toEqual([])
  // an attack of 10 to 20 counts as 15
  expect(changes(itemAt(1))).toEqual(['生命+30', '暴击+1.2%', '物攻-15'])
})

test('the tip of a divine piece has stars, random attributes and the gem', () => {
  const shown = { id: 'D', realId: 'x', currentIndexX: ItemIndex.packge, isBinded: 1, star: 3, bore: 1 }
  const setStarsForGem = (value: number) =>
    DataManager.setTable('ConstCfg', [['shenzhuangStar', { id: 'shenzhuangStar', value }]])
  setStarsForGem(3)
  const { stars, entries, content, content2, main } = textOf(shown)
  const [bright, dark] = [/start1/g, /start0/g]
  // a divine piece can have nine stars
  expect(stars.match(bright)).toHaveLength(3)
  expect(stars.match(dark)).toHaveLength(6)
  expect(main).toEqual([])
  // the colour of this attribute in `ItemMACfg`, and the effect that all entries of that colour have
  const [orange, effectOfOrange] = ['#FF9600', 39]
  expect(entries).toEqual([{ text: '3星  暴击:5%', color: orange, effect: effectOfOrange }])
  expect(withColorLetters(content)).toBe('|[词条属性]')
  expect(withColorLetters(content2)).toBe('[宝石属性]|{G 未镶嵌|{R 已绑定')
  setStarsForGem(4)
  expect(withColorLetters(textOf(shown).content2)).toBe('{R 已绑定')
})

test("the tip shows what the first awakening gives, but nothing for other players' pieces", () => {
  // by slot and level
  setRows('EquipAwakenCfg', {
    '1_0': { level: 0, magicAttr: ['hpValue'], magicAttrPars: [5], desc1: '一', desc2: '二' },
  })
  expect(withColorLetters(textOf({ id: 'Q' }).content)).toBe(
    '[觉醒属性]{G (觉醒0级)|生命：5|[觉醒特质]|一|[觉醒技能]|二|{R 已绑定',
  )
  // unlike a piece that is only shown, one that somebody has is unbound unless it says otherwise
  const ofAnotherPlayer = { id: 'Q', realId: 'x', currentIndexX: shengqi }
  expect(withColorLetters(textOf(ofAnotherPlayer).content)).toBe('未绑定★可拍卖')
})

// ---- sets ----

test('a set counts pieces at least as good in the same slot, and shows the bonus for each number', () => {
  const bonusFor = (pieces: number, more = {}) => ({
    id: String(pieces),
    equips: ['A', 'C'],
    name: `${pieces}件`,
    suitType: pieces,
    magic: ['hpValue'],
    magicPars: [pieces * 10],
    ...more,
  })
  setRows('EquipSuit2Cfg', {
    1: bonusFor(1, { taozhuangzongcheng: '[套装]' }),
    2: bonusFor(2, { desc: '齐' }),
  })
  // "B" is a better helmet than "A"
  load(wornItem('B', HELMET))
  expect(suitTextOf({ id: 'A' })).toBe(
    '[套装]|{G A    C|1件{G (1/1)|{G 生命：10|2件{- (1/2)|{- 生命：20|{- 齐|',
  )
  load(wornItem('B', HELMET), wornItem('C', NECKLACE))
  expect(suitTextOf({ id: 'C' })).toBe(
    '[套装]|{G A    {G C|1件{G (1/1)|{G 生命：10|2件{G (2/2)|{G 生命：20|齐|',
  )
  // "B" itself belongs to no set
  expect(suitTextOf({ id: 'B' })).toBe('')
})

test("the dominion bonus counts the slots that are at least at the piece's level", () => {
  setRows('EquipShenZhuangSuitCfg', { [`${equip}_12`]: { tips: '技能' } })
  // the helmet has level 12, and only the clothes a higher one
  setSlotLevels({ zhuZaiList: [1, 15, 12, 1, 1, 1, 1, 1, 1, 1] })
  load(wornItem('B', HELMET))
  const text = suitTextOf(itemAt(HELMET, equip))
  expect(text).toContain('[主宰套装]|武器1级     {G 衣服15级    {G 头盔12级    |项链1级')
  expect(text).toContain('[主宰套装技能]{G (2/10)|{- 技能')
})

test('the amplification of a slot is the sum of its parts, with two decimals', () => {
  setRows('EquipShenZhuangCfg', { [`${equip}_${HELMET}_1`]: { desc: '主宰加成', magicPars2: 0.035 } })
  setRows('EquipLianHunCfg', {
    1: { weiDu: equip, part: HELMET, id: 1, desc: '附魔加成', magicPars2: 0.1 },
  })
  setSlotLevels({ zhuZaiList: forHelmet(1), jinglianList: forHelmet(1) })
  load(wornItem('B', HELMET))
  expect(suitTextOf(itemAt(HELMET, equip))).toMatch(
    /^\[增幅属性\]\{G \(头盔基础属性\+13\.50%\)\|主 {8}宰：主宰加成\|附 {8}魔：附魔加成\|/,
  )
})
