import { expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { hear, useFeatures } from '../../core/features.fixture'
import { bagOf } from '../../world/figures/bags'
import { CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { useWorld } from '../../world/map/world.fixture'
import titles from './feature'

useWorld()
useFeatures(titles)

const { PLAYER, PET } = CritterType
test.each([
  ['a player takes one off', PLAYER, 'a,b', { intValue: 0, strValue2: 'a' }, ',b'],
  [
    'a player wears one in the second place',
    PLAYER,
    'a',
    { intValue: 1, intValue2: 1, strValue2: 'c' },
    'a,c',
  ],
  ['a partner takes one off', PET, 'a,b', { intValue: 0, strValue2: 'a' }, 'b'],
  ['a partner without titles wears one', PET, '', { intValue: 1, strValue2: 'c' }, 'c'],
])('%s', (_what, type, before, body, after) => {
  const figure = CritterManager.instance.addCritter(
    'other',
    bagOf({ [ATT.net_type]: type, [ATT.net_chrId]: 'other', [ATT.net_title]: before }),
  )
  hear(ProtoId.S_723, { strValue: 'other', ...body })
  expect(figure.getAttValue(ATT.net_title)).toBe(after)
})
