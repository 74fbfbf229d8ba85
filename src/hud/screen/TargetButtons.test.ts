import { beforeEach, expect, test } from 'vitest'
import { type Fight, monster, player, rival, useFights } from '../../combat/fights.fixture'
import { ATT } from '../../config/ATT'
import { JOB, PK_RELATION } from '../../config/enums'
import { CritterType } from '../../world/figures/CritterConst'
import { selectCritter } from './TargetButtons'

useFights()

let fight: Fight
beforeEach(() => {
  fight = player(JOB.ZHANSHI, ['10000001'])
})
const next = (kind: CritterType.MONSTER | CritterType.PLAYER) => {
  selectCritter(kind)
  return fight.data.targetId
}

test('goes round all who are near, the nearest first, friends too', () => {
  monster('far', 27, 20)
  monster('friend', 21, 20, { [ATT.net_pk_relation]: PK_RELATION.FRIEND })
  monster('near', 20, 23)
  monster('away', 31, 20)
  monster('dead', 20, 21, { [ATT.net_dead]: 1 })
  monster('hidden', 20, 21, { [ATT.attr_yinshen]: 1 })
  monster('scenery', 20, 21, { [ATT.net_not_selected]: true })
  rival('player', 20, 22)
  const { MONSTER, PLAYER } = CritterType
  expect([1, 2, 3, 4].map(() => next(MONSTER))).toEqual(['friend', 'near', 'far', 'friend'])
  expect(next(PLAYER)).toBe('player')
})
