import { expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { receive, useFeatures } from '../../core/features.fixture'
import { CritterType } from '../../world/figures/CritterConst'
import { dataOf } from '../../world/figures/CritterData'
import { CritterManager } from '../../world/figures/CritterManager'
import { useWorld } from '../../world/map/world.fixture'
import titles from './feature'

useWorld()
useFeatures(titles)

const { PLAYER, PET } = CritterType
// a figure's titles, the message that changes them (status 1 puts a title on, 0 takes it off), and the titles after it
test.each([
  ['a player takes a title off', PLAYER, 'a,b', { status: 0, title: 'a' }, ',b'],
  ['a player wears a title in the second place', PLAYER, 'a', { status: 1, place: 1, title: 'c' }, 'a,c'],
  ['a partner takes a title off', PET, 'a,b', { status: 0, title: 'a' }, 'b'],
  ['a partner without titles puts one on', PET, '', { status: 1, title: 'c' }, 'c'],
])('%s', (_what, type, before, body, after) => {
  const figure = CritterManager.instance.addCritter(
    'other',
    dataOf({ [ATT.net_type]: type, [ATT.net_chrId]: 'other', [ATT.net_title]: before }),
  )
  receive(ProtoId.S_723, { id: 'other', ...body })
  expect(figure.getAttValue(ATT.net_title)).toBe(after)
})
