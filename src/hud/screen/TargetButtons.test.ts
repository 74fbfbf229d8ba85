import { beforeEach, expect, test } from 'vitest'
import { addMonster, addPlayer, addRival, type Fight, useFights } from '../../combat/fights.fixture'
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
  fight = addPlayer(JOB.ZHANSHI, ['10000001'])
})
const next = (kind: CritterType.MONSTER | CritterType.PLAYER) => {
  selectCritter(kind)
  return fight.data.targetId
}

test('selects all figures nearby one after the other, the nearest first, including friends', () => {
  addMonster('far', 27, 20)
  addMonster('friend', 21, 20, { [ATT.net_pk_relation]: PK_RELATION.FRIEND })
  addMonster('near', 20, 23)
  addMonster('away', 31, 20)
  addMonster('dead', 20, 21, { [ATT.net_dead]: 1 })
  addMonster('hidden', 20, 21, { [ATT.attr_yinshen]: 1 })
  addMonster('scenery', 20, 21, { [ATT.net_not_selected]: true })
  addRival('player', 20, 22)
  const { MONSTER, PLAYER } = CritterType
  expect([1, 2, 3, 4].map(() => next(MONSTER))).toEqual(['friend', 'near', 'far', 'friend'])
  expect(next(PLAYER)).toBe('player')
})

test.each([
  ['a finger that moves only a little presses the button below it', 'btn_player', -15, 'rival'],
  ['a swipe to the left selects a monster', 'btn_player', -60, 'wolf'],
  ['a swipe to the right selects a player', 'btn_monster', 60, 'rival'],
])('%s', (_what, pressed, distance, target) => {
  addMonster('wolf', 21, 20)
  addRival('rival', 20, 22)
  const area = new Node('area')
  for (const name of ['btn_monster', 'btn_player']) area.addChild(new Node(name))
  area.addComponent(TargetButtons)
  root.addChild(area)
  const touch = new Touch(1, area.find(pressed), 100, 100)
  touch.send('touch-start')
  touch.moveTo(100 + distance, 100)
  touch.send('touch-move')
  touch.send('touch-end')
  if (!touch.moved) touch.target?.emit('click', touch)
  expect(fight.data.targetId).toBe(target)
})
