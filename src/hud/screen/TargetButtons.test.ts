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

/** The skill of warriors that needs no learning. */
const ORDINARY_ATTACK = 10000

let fight: Fight
beforeEach(() => {
  fight = addPlayer(JOB.ZHANSHI, [ORDINARY_ATTACK], 20, 20)
})
const selectNext = (kind: CritterType.MONSTER | CritterType.PLAYER) => {
  selectCritter(kind)
  return fight.data.targetId
}

test('selects all figures nearby one after the other, the nearest first, including friends', () => {
  addMonster('far', 27, 20)
  addMonster('friend', 21, 20, { [ATT.net_pk_relation]: PK_RELATION.FRIEND })
  addMonster('near', 20, 23)
  // these can't be selected
  addMonster('out of sight', 31, 20)
  addMonster('dead', 20, 21, { [ATT.net_dead]: 1 })
  addMonster('hidden', 20, 21, { [ATT.attr_yinshen]: 1 })
  addMonster('scenery', 20, 21, { [ATT.net_not_selected]: true })
  addRival('player', 20, 22)
  const { MONSTER, PLAYER } = CritterType
  const monsters = Array.from({ length: 4 }, () => selectNext(MONSTER))
  expect(monsters).toEqual(['friend', 'near', 'far', 'friend'])
  expect(selectNext(PLAYER)).toBe('player')
})

test.each<[title: string, pressedButton: string, pixelsToTheRight: number, target: string]>([
  ['a finger that moves only a little presses the button below it', 'btn_player', -15, 'rival'],
  ['a swipe to the left selects a monster', 'btn_player', -60, 'wolf'],
  ['a swipe to the right selects a player', 'btn_monster', 60, 'rival'],
])('%s', (_title, pressedButton, pixelsToTheRight, target) => {
  addMonster('wolf', 21, 20)
  addRival('rival', 20, 22)
  const area = new Node('area')
  for (const name of ['btn_monster', 'btn_player']) area.addChild(new Node(name))
  area.addComponent(TargetButtons)
  root.addChild(area)
  const touch = new Touch(1, area.find(pressedButton), 100, 100)
  touch.send('touch-start')
  touch.moveTo(100 + pixelsToTheRight, 100)
  touch.send('touch-move')
  touch.send('touch-end')
  // as the page does after a touch that hasn't moved
  if (!touch.moved) touch.target?.emit('click', touch)
  expect(fight.data.targetId).toBe(target)
})
