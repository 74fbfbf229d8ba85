import { expect, test } from 'vitest'
import { ATT } from '../../../src/config/ATT'
import { otherPlayer, ownRecord, statistics } from '../../../src/world/player/attributeFields'
import { loadFeatures } from '../../features'

/** A login tells these by other fields or messages. */
const elsewhere = [
  ATT.mingge_chip,
  ATT.mingge_exp,
  ATT.qiLinZhiXinLevel,
  ATT.anqi_every_reward_status,
  ATT.net_guanghuan_lv_key,
]

test('a login tells every number that a feature keeps', async () => {
  const told = new Set([ownRecord, otherPlayer, statistics].flatMap(fields => Object.values(fields)))
  const kept = [...(await loadFeatures()).attributes.keys()]
  expect(kept.filter(att => !told.has(att) && !elsewhere.includes(att)).map(att => ATT[att])).toEqual([])
})
