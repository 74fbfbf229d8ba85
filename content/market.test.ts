import { expect, test } from 'vitest'
import { gemId, gemKinds, gemLevels } from './gems'
import { fairPrice } from './market'

test('no gem costs more than a better one of its kind', () => {
  for (const { type, name } of gemKinds) {
    const prices = gemLevels.map((_, i) => fairPrice(gemId(type, i + 1)) ?? 0)
    expect(prices, name).toEqual(prices.toSorted((a, b) => a - b))
  }
})
