import { beforeEach, expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { put } from '../../core/tables.fixture'
import { emptySlots } from '../../engine/needs'
import { ItemManager } from '../../items/things/ItemManager'
import { SelfData } from '../../world/player/SelfData'
import { FashionType, WORN, ClothesPressManager as wardrobe } from './ClothesPressManager'
import { bonusText, gainsOfFashion, piecesOf, totalGains } from './gains'
import { suitLevel } from './queries'
import { allStars, fiveStars } from './stars'

/** Puts items into the bag. */
const has = (...items: string[]) => {
  vi.spyOn(ItemManager, 'getAllItemCountById').mockImplementation(
    id => items.filter(item => item === String(id)).length,
  )
}

/** The status of an owned title. */
const KEPT = 0
/** Gives the player fashions, each with its star, and titles. He wears the fashion "b". */
const owns = (
  fashions: Record<string, number>,
  titles: Record<string, [status: typeof KEPT | typeof WORN, star: number]> = {},
) => {
  const fashionMap = Object.fromEntries(
    Object.entries(fashions).map(([id, fashion_star]) => [id, { id, fashion_star, invaildTime: -1 }]),
  )
  const titleList = Object.fromEntries(
    Object.entries(titles).map(([id, [status, star]]) => [
      id,
      { id, status, star, index: 0, invaildTime: -1 },
    ]),
  )
  GameAPI.selfData = Object.assign(new SelfData(), { fashionMap, titleList, job: 1 })
  GameAPI.setPlayerValue(ATT.net_fashion_cloth, 'b')
}

beforeEach(() => {
  emptySlots()
  put(
    'FashionCfg',
    ...['a', 'b', 'c', 'd', 'e', 'hidden'].map((id, i) => ({
      id,
      type: FashionType.CLOTHES,
      itemid: `item-${id}`,
      sortIndex: i,
      showName: id,
      upgradeStar: 1 as const,
      // a fashion that the list leaves out until it can be activated
      ...(id === 'hidden' && { show: 1 as const }),
    })),
  )
})

test('sorts fashions: those that can be activated, the worn one, owned ones in reverse order, and the others', () => {
  has('item-hidden')
  owns({ a: 0, b: 0, c: 0 })
  expect(wardrobe.getFashionDataByType(FashionType.CLOTHES).map(({ id }) => id)).toEqual([
    'hidden',
    'b',
    'c',
    'a',
    'd',
    'e',
  ])
  // without its item the hidden fashion isn’t listed
  has()
  expect(wardrobe.getFashionDataByType(FashionType.CLOTHES).map(({ id }) => id)).toEqual([
    'b',
    'c',
    'a',
    'd',
    'e',
  ])
})

test('lists worn titles in reverse order, then owned and missing ones, even if one could be activated', () => {
  put(
    'TitleCfg',
    ...['p', 'q', 'r', 's', 't'].map((id, i) => ({ id, itemid: `item-${id}`, titleType: 1, sortIndex: i })),
    // the wardrobe doesn't list titles of this type
    { id: 'other', titleType: 2 },
  )
  has('item-t')
  owns({}, { p: [WORN, 0], q: [WORN, 0], r: [KEPT, 0] })
  expect(wardrobe.getTitleData().map(({ id }) => id)).toEqual(['q', 'p', 'r', 's', 't'])
})

test('allows raising a star when its price is in the bag, up to the last star with a price', () => {
  const price = [['silk', 2]] as [string, number][]
  const none = { magic: [], magicPars: [] }
  DataManager.setTable('FashionStarCfg', [
    ['a_0', { nameid: 'a', star: 0, ...none, needItem: price }],
    ['a_1', { nameid: 'a', star: 1, ...none }],
  ])
  owns({ a: 0 })
  has('silk')
  expect(wardrobe.upgradeFashionIsEnough('a')).toBe(false)
  has('silk', 'silk')
  expect(wardrobe.upgradeFashionIsEnough('a')).toBe(true)
  owns({ a: 1 })
  expect(wardrobe.upgradeFashionIsEnough('a')).toBe(false)
  expect(wardrobe.getFashionMaxById('a')).toBe(1)
})

test('sums up the attributes of all fashions and titles, without hidden ones', () => {
  put(
    'ItemMACfg',
    ...['hpValue', 'mAttackValue', 'lucky'].map(id => ({ id, name: id, isPercent: 0 as const })),
  )
  put('FashionStarCfg', {
    nameid: 'a',
    star: 2,
    magic: ['hpValue', 'mAttackValue'],
    magicPars: ['10', '1,2'],
  })
  put('TitleCfg', {
    id: 'p',
    magic: ['mAttackValue', 'lucky'],
    magicPars: ['3,4', '1'],
    titlehideatt: ['lucky'],
  })
  owns({ a: 2 }, { p: [KEPT, 0] })
  expect(totalGains().map(({ name, value }) => `${name} ${value}`)).toEqual([
    'hpValue 10',
    'mAttackValue 4-6',
  ])
  // without a row for its star a fashion gives its basic attributes
  expect(gainsOfFashion({ id: 'x', upgradeStar: 1, magicAttr: ['hpValue'], magicAttrPars: ['7'] })).toEqual([
    ['hpValue'],
    ['7'],
  ])
})

test('rates a set by its lowest piece, and shows its bonus in percent', () => {
  put('TitleCfg', { id: 'p', name: '甲' })
  const suit = {
    cloth: 'a',
    weapon: 'b',
    title: 'p',
    level: 0,
    skilldesc: '提高{0}',
    // the bonus at each level of the set
    magicPars2: [
      [
        [0, 0.07],
        [1, 0.1],
      ],
    ],
  } as const
  // the title is missing
  owns({ a: 3, b: 1 })
  expect(suitLevel(suit)).toBe(0)
  expect(bonusText(suit, 0)).toBe('提高7%')
  expect(piecesOf(suit).map(({ isOwned }) => isOwned)).toEqual([true, true, false])
  owns({ a: 3, b: 1 }, { p: [KEPT, 2] })
  expect(suitLevel(suit)).toBe(1)
  expect(bonusText(suit, 1)).toBe('提高10%')
})

// the icons of stars. A row with an icon for each star has an unlit one of its own
const [UNLIT, GOLD, UNLIT_OF_MANY, RED, PURPLE] = [0, 1, 2, 3, 4].map(i => `com_start${i}`)
test.each([
  [0, [GOLD, UNLIT, UNLIT, UNLIT, UNLIT]],
  [1, [GOLD, GOLD, UNLIT, UNLIT, UNLIT]],
  [7, [PURPLE, PURPLE, PURPLE, GOLD, GOLD]],
])('shows star %i, counted from 0, by five icons', (star, frames) => expect(fiveStars(star)).toEqual(frames))

test('shows an icon for each star, all of them purple from star 10 on', () => {
  expect(allStars(0, 2)).toEqual([RED, UNLIT_OF_MANY, UNLIT_OF_MANY])
  expect(allStars(10, 12)).toEqual(Array(13).fill(PURPLE))
})
