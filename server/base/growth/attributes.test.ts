import { expect, test } from 'vitest'
import { ATT } from '../../../src/config/ATT'
import { otherPlayer, ownRecord, statistics } from '../../../src/world/player/attributeFields'
import { loadFeatures } from '../../features'

/** Attributes that a login sends in other fields or messages. */
const sentElsewhere = [
  ATT.mingge_chip,
  ATT.mingge_exp,
  ATT.qiLinZhiXinLevel,
  ATT.anqi_every_reward_status,
  ATT.net_guanghuan_lv_key,
]

test('a login sends every attribute that a feature declares', async () => {
  const sent = new Set([ownRecord, otherPlayer, statistics].flatMap(fields => Object.values(fields)))
  const declared = [...(await loadFeatures()).attributes.keys()]
  expect(declared.filter(att => !sent.has(att) && !sentElsewhere.includes(att)).map(att => ATT[att])).toEqual(
    [],
  )
})
