import { beforeEach, expect, test } from 'vitest'
import { type Fight, monster, player, rival, useFights } from '../../combat/fights.fixture'
import { ATT } from '../../config/ATT'
import { JOB, PK_RELATION } from '../../config/enums'
import { Node } from '../../engine/Node'
import { Touch } from '../../engine/touch'
import { CritterType } from '../../world/figures/CritterConst'
import { root } from '../../world/figures/entities.fixture'
import { selectCritter, TargetButtons } from './TargetButtons'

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

test.each([
  ['a finger that rolls as it taps presses what lies under it', 'btn_player', -15, 'rival'],
  ['a swipe to the left chooses a monster', 'btn_player', -60, 'wolf'],
  ['a swipe to the right chooses a player', 'btn_monster', 60, 'rival'],
])('%s', (_what, pressed, way, target) => {
  monster('wolf', 21, 20)
  rival('rival', 20, 22)
  const area = new Node('area')
  for (const name of ['btn_monster', 'btn_player']) area.addChild(new Node(name))
  area.addComponent(TargetButtons)
  root.addChild(area)
  const touch = new Touch(1, area.find(pressed), 100, 100)
  touch.send('touch-start')
  touch.moveTo(100 + way, 100)
  touch.send('touch-move')
  touch.send('touch-end')
  if (!touch.moved) touch.target?.emit('click', touch)
  expect(fight.data.targetId).toBe(target)
})
