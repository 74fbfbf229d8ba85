import { expect, test } from 'vitest'
import { put, setPlayer } from '../../core/tables.fixture'
import { getRechargeDatas } from './queries'
import { PHONE_TYPE } from './rules'
import { GoodsType } from './tables'

const [PLAYER, GAME_MASTER] = [0, 3]

test('lists the recharges of some types for this client by their ids, and those for tests only for game masters', () => {
  const base = { goodsType: GoodsType.AMOUNT, phoneType: PHONE_TYPE, showType: 1 }
  put(
    'RechargeCfg',
    { ...base, id: 30 },
    // showType 2 is for game masters, and 3 for nobody
    { ...base, id: 4, goodsType: GoodsType.VOUCHERS, showType: 2 },
    { ...base, id: 5, showType: 3 },
    { ...base, id: 6, goodsType: GoodsType.PRODUCT },
    { ...base, id: 7, phoneType: PHONE_TYPE - 1 },
  )
  const idsFor = (gm: number) => {
    setPlayer({ gm })
    return getRechargeDatas([GoodsType.AMOUNT, GoodsType.VOUCHERS]).map(({ id }) => id)
  }
  expect(idsFor(PLAYER)).toEqual([30])
  expect(idsFor(GAME_MASTER)).toEqual([4, 30])
})
