import { expect, test } from 'vitest'
import { FASHION_ITEM } from '../../items/ids'
import { mergePass, serverPass } from './passes'

// the great prizes that the window of each pass shows: a weapon, a title and clothes
test.each([
  ['a new server', serverPass, [FASHION_ITEM.dragonGlaive, '300511', FASHION_ITEM.featherDress]],
  ['a merged server', mergePass, [FASHION_ITEM.iceSword, '300512', FASHION_ITEM.dragonRobe]],
])('buyers of the pass of %s get each of its great prizes', (_server, { levels }, prizes) => {
  const rewards = levels.map(({ itemHigh: [item] }) => item)
  expect(rewards.filter(item => prizes.includes(String(item)))).toEqual(prizes)
})
