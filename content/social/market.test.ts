import { expect, test } from 'vitest'
import { gemId, gemKinds, gemLevels } from '../forging/gems'
import { fairPrice } from './market'

test('a gem costs as much as the two gems that it is made of', () => {
  for (const { type, name } of gemKinds) {
    const prices = gemLevels.map((_, i) => fairPrice(gemId(type, i + 1)) ?? 0)
    for (const [i, price] of prices.slice(1).entries())
      expect(price / (prices[i] ?? 0), `${name} ${i + 2}`).toBeCloseTo(2, 1)
  }
})
