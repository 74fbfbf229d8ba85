import { expect, test } from 'vitest'
import { player, put } from '../../core/tables.fixture'
import { getRechargeDatas } from './queries'

test('recharges with showType 2 are listed for game masters only', () => {
  const row = (id: number, goodsType: number, showType: number, phoneType = 2) => ({
    id,
    goodsType,
    showType,
    phoneType,
  })
  put('RechargeCfg', row(30, 1, 1), row(4, 13, 2), row(5, 1, 3), row(6, 2, 1), row(7, 1, 1, 1))
  const idsFor = (gm: number) => {
    player({ gm })
    return getRechargeDatas([1, 13]).map(({ id }) => id)
  }
  expect([0, 3].map(idsFor)).toEqual([[30], [4, 30]])
})
