import { expect, test, vi } from 'vitest'
import { HAT_DEFAULT_RES } from '../../config/constants'
import { DataManager } from '../../config/DataManager'
import { PK_RELATION } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import { Node } from '../../engine/Node'
import { pfManger } from '../../needs/pfManger'
import { ActionData } from './ActionData'
import { BinManager } from './BinManager'
import type { Critter } from './Critter'
import { ModelType } from './CritterConst'
import { CritterManager } from './CritterManager'
import EffectConst from './EffectConst'
import {
  ActionType,
  ATT,
  add,
  addSelf,
  CritterType,
  cellOf,
  DIR,
  step,
  useEntities,
} from './entities.fixture'
import type { Follower } from './Follower'
import type { Monster } from './Monster'
import { packModels } from './models'

useEntities()

const { MONSTER, NPC, PLAYER, PET, FOLLOWER, COLLECT } = CritterType
const addFigure = (attributes = {}, type = PLAYER, id = 'him'): Critter => {
  const critter = add(id, type, 5, 5, attributes)
  step(0)
  return critter
}
const worn = (critter: Critter) => critter.dressComps.flatMap(dress => dress?.node.name ?? [])

test('a player who runs while the map is loading stands on his last cell afterwards', () => {
  // a new manager, which has no layers of the map yet
  CritterManager.destoryInstance()
  const him = add('him', PLAYER, 5, 5)
  for (const x of [7, 9]) him.notifyRun(DIR.DIR_RIGHT, x, 5)
  const scene = Node.root('scene')
  CritterManager.instance.attach(scene.addChild(new Node('critters')), scene.addChild(new Node('plates')))
  step(2_000)
  expect(cellOf(him)).toEqual([9, 5])
  scene.destroy()
})

// ---- looks ----

test('a monster moves as soon as all of its pictures are known', () => {
  const picture = { x: 0, y: 0, w: 40, h: 80, dx: -20, dy: -80 }
  const loadWolf = (pictures: number) => {
    const dirs = Array.from({ length: 8 }, () => Array(pictures).fill(picture))
    const model = { id: '601101', height: 100, actions: { 0: { sheet: 'wolf', dirs } } }
    BinManager.getInstance().loadBinConfig(ModelType.Cloth, packModels([model]))
  }
  // at first there is a single picture for each direction, which can't move
  loadWolf(1)
  const wolf = addFigure({}, MONSTER)
  loadWolf(6)
  step(200)
  expect(wolf.mFrameCount).toBe(6)
})

test('fashions and shapes hide the figure’s own hair, which depends on its gender', () => {
  const hat = 2210
  const [, hairOfMen] = HAT_DEFAULT_RES
  const otherClothes = 2603
  const him = addFigure({ [ATT.net_hat]: hat, [ATT.net_fashion_cloth]: '', [ATT.net_gender]: 1 })
  expect(worn(him)).toEqual(['cloth', 'Hat'])
  const hair = vi.spyOn(him.dressComps[ModelType.Hat] as never, 'updateModel')
  him.updateModel()
  expect(hair).toHaveBeenCalledWith(hairOfMen, ModelType.Hat, ActionType.Stand)
  // 2411 is the model of the clothes that he wears
  DataManager.setTable('FashionCfg', [['sz007', { type: 0, resgirl: 2511, resboy: 2411 }]])
  him.getData().setValue(ATT.net_fashion_cloth, 'sz007')
  him.notifyModelChange()
  expect(worn(him)).toEqual(['cloth'])
  // a setting may show simple clothes instead of the fashion
  him.getData().setValue(ATT.net_cloth, otherClothes)
  him.notifyModelChange()
  expect(worn(him)).toEqual(['cloth', 'Hat'])
  // a shape has a head of its own
  him.getData().setValue(ATT.net_clothespresstransform_res, otherClothes)
  him.notifyModelChange()
  expect(worn(him)).toEqual(['cloth'])
  // a monster has no fashion attribute, and no hair
  expect(worn(addFigure({ [ATT.net_hat]: hat }, MONSTER, 'wolf'))).toEqual(['cloth'])
})

test.each([
  ['the player’s own', 'me', UserConst.shieldSelfEffect, 'them'],
  ['other players’', 'them', UserConst.shieldWing, 'me'],
])('a setting hides %s wings', (_, hidden, key, shown) => {
  const self = addSelf(5, 5)
  const other = addFigure({}, PLAYER, 'them')
  UserConfigManager.userConfig.set(key, 1)
  const wings = [self, other].map(critter => {
    critter.getData().setValue(ATT.net_wing, 4101)
    critter.notifyModelChange()
    return [critter.id, worn(critter).includes('Wing')]
  })
  UserConfigManager.userConfig.set(key, 0)
  expect(Object.fromEntries(wings)).toEqual({ [hidden]: false, [shown]: true })
})

test('a walking figure leans from side to side, but its shadow doesn’t', () => {
  const self = addSelf(5, 5)
  const { bodyNode } = self
  const shadow = bodyNode.find('shadow') as Node
  const leaning = (dir: DIR) => {
    self.startRockMove(dir)
    const seen = Array.from({ length: 12 }, () => {
      step(60)
      expect(bodyNode.angle + shadow.angle).toBeCloseTo(0)
      return Math.round(bodyNode.angle)
    })
    self.endRockMove()
    step(1000)
    expect(bodyNode.angle).toBeCloseTo(0)
    return [Math.min(...seen), Math.max(...seen)]
  }
  expect(leaning(DIR.DIR_DOWN)).toEqual([-5, 5])
  expect(leaning(DIR.DIR_RIGHT).map(Math.abs)).toEqual([0, 0])
})

// the numbers after the name: the effect's id, its depth, and how many times it is played, by default without end
test('an effect of the same name continues, or is replaced by another id, and disappears at its end', () => {
  const him = addFigure()
  const first = him.addEffect('buff', 7, 1, 1)
  expect(him.addEffect('buff', 7, 1, 2)).toBe(first)
  const other = him.addEffect('buff', 8)
  expect(other.effectId).toBe(8)
  expect(first.node.isValid).toBe(false)
  expect(him.effectComps.size).toBe(1)
  him.addEffect('once', 9, 1, 1)
  step(20)
  expect([...him.effectComps.keys()]).toEqual(['buff'])
})

test('a hidden player is visible while selected, with a ring that shows friend or enemy', () => {
  const him = addFigure({ [ATT.net_hide]: true, [ATT.net_pk_relation]: PK_RELATION.FRIEND })
  const ring = () => him.effectComps.get('selected')?.effectId
  expect(him.bodyNode.active).toBe(false)
  him.doSelected(true)
  expect(him.bodyNode.active).toBe(true)
  expect(ring()).toBe(EffectConst.SELECTED_FRIEND)
  him.setAttValue(ATT.net_pk_relation, PK_RELATION.ENEMY)
  expect(ring()).toBe(EffectConst.SELECTED_ENEMY)
  him.doSelected(false)
  expect(him.bodyNode.active).toBe(false)
  expect(ring()).toBeUndefined()
})

test('the player’s invisible companions are half transparent, other players’ aren’t shown', () => {
  addSelf(5, 5)
  const ownPet = addFigure({ [ATT.net_owner_id]: 'me' }, PET, 'fox')
  const other = addFigure()
  for (const critter of [ownPet, other]) critter.setAttValue(ATT.attr_yinshen, 1)
  expect(ownPet.node.opacity).toBe(125)
  expect(ownPet.node.active).toBe(true)
  expect(other.node.active).toBe(false)
  for (const critter of [ownPet, other]) critter.setAttValue(ATT.attr_yinshen, 0)
  expect(ownPet.node.opacity).toBe(255)
  expect(other.node.active).toBe(true)
})

// the figures are 100 pixels tall; the plates of companions are at half their height
test.each([
  ['a monster', MONSTER, 100],
  ['a partner', PET, 50],
])('the name plate of %s is above its head, and is reused after its removal', (_, type, above) => {
  const critter = addFigure({ [ATT.net_owner_id]: 'him' }, type)
  const plate = critter.mHead
  expect((plate?.node.y ?? 0) - critter.node.y).toBe(above)
  CritterManager.instance.removeCritter('him')
  expect(plate?.node.isValid).toBe(true)
  expect(plate?.node.parent).toBeNull()
  expect(plate?.data).toBeNull()
})

test('a townsperson who goes out of sight closes his window', () => {
  const self = addSelf(5, 5)
  const npc = addFigure({}, NPC, 'elder')
  step(20)
  npc.doSelected(true)
  const left = vi.fn()
  const end = EventUtils.instance.on(EventType.NPC_LEAVE_CLOSE, left)
  self.setLogicPos(39, 5)
  step(20)
  end()
  expect(left.mock.calls).toEqual([['elder']])
  expect(npc._isSelected).toBe(false)
})

// ---- actions and their time ----

/** Ms until the figure begins another action. */
const timeUntilEnd = (critter: Critter, type: ActionType): number => {
  for (let ms = 0; ; ms += 10) {
    if (critter.actionType !== type) return ms
    critter.onFrame(0.01)
  }
}

test.each([
  ['a player', PLAYER, false, 520],
  ['a player in an edition with faster steps', PLAYER, true, 440],
  ['a monster', MONSTER, false, 510],
])('the duration of a step of %s', (_, type, isFast, base) => {
  vi.spyOn(pfManger, 'isDrovan').mockReturnValue(isFast)
  const critter = addFigure({ [ATT.realMoveSpeed]: 40 }, type)
  critter.notifyWalk(DIR.DIR_RIGHT, 6, 5)
  expect(timeUntilEnd(critter, ActionType.WALK)).toBe(base - 40)
  expect(cellOf(critter)).toEqual([6, 5])
  expect(critter.getAttValue(ATT.net_x)).toBe(6)
  // the middle of the cell, which is 50 pixels wide
  expect(critter.node.x).toBe(325)
})

test('a partner needs more time for a longer way, and less at a higher speed', () => {
  const pet = addFigure({ [ATT.net_speed]: 2 }, PET)
  pet.notifyWalk(DIR.DIR_RIGHT, 8, 5)
  // 150 pixels: 1.5 * 520 / 2
  expect(timeUntilEnd(pet, ActionType.WALK)).toBe(390)
  // without a speed it is 1; 50 pixels: 0.5 * 520
  pet.getData().setValue(ATT.net_speed, 0)
  pet.notifyWalk(DIR.DIR_RIGHT, 9, 5)
  expect(timeUntilEnd(pet, ActionType.WALK)).toBe(260)
})

test('a skill waits for the end of a step, shows its own frames, and interrupts the fighting pose', () => {
  const him = addFigure()
  him.notifyWalk(DIR.DIR_RIGHT, 6, 5)
  // a blow of 600 ms towards the cell 3, 5, with the frames 2 to 4
  him.notifyUseSkill(ActionType.ATTACK, 3, 5, 600, 2, 4)
  expect(him.actionType).toBe(ActionType.WALK)
  timeUntilEnd(him, ActionType.WALK)
  expect(him.actionType).toBe(ActionType.ATTACK)
  expect(him.dir).toBe(DIR.DIR_LEFT)
  const shown = new Set<number>()
  for (let ms = 0; ms < 580; ms += 20) {
    him.onFrame(0.02)
    shown.add(him.mCurrentFrame)
  }
  expect([...shown]).toEqual([2, 3, 4])
  timeUntilEnd(him, ActionType.ATTACK)
  expect(him.actionType).toBe(ActionType.DAIJI)
  // a pose of 900 ms with the first frame only, which also interrupts the fighting pose; 999 is no dash, only 1 is
  him.notifyUseSkill(ActionType.PREPARE, 5, 5, 900, 0, 0, 999)
  him.onFrame(0.5)
  expect(him.actionType).toBe(ActionType.PREPARE)
  expect(him.mCurrentFrame).toBe(0)
})

test('a figure in its fighting pose starts to walk at once, so that no step is lost', () => {
  const him = addFigure()
  him.notifyUseSkill(ActionType.ATTACK, 6, 5, 100)
  timeUntilEnd(him, ActionType.ATTACK)
  expect(him.actionType).toBe(ActionType.DAIJI)
  him.notifyWalk(DIR.DIR_RIGHT, 6, 5)
  expect(him.actionType).toBe(ActionType.WALK)
  him.notifyWalk(DIR.DIR_RIGHT, 7, 5)
  // two steps of 520 ms
  step(1060)
  expect(cellOf(him)).toEqual([7, 5])
})

test('many waiting steps end on the last cell, and their records are returned', () => {
  const him = addFigure()
  const records = new Set<ActionData>()
  const { create } = ActionData
  vi.spyOn(ActionData, 'create').mockImplementation(() => {
    const record = create()
    records.add(record)
    return record
  })
  for (const x of [6, 7, 8]) him.notifyWalk(DIR.DIR_RIGHT, x, 5)
  timeUntilEnd(him, ActionType.WALK)
  expect(cellOf(him)).toEqual([8, 5])
  him.notifyWalk(DIR.DIR_RIGHT, 9, 5)
  him.notifyWalk(DIR.DIR_RIGHT, 10, 5)
  him.removeAllActions()
  // all records are free again: asking for as many creates no new one
  const reused = [...records].map(() => create())
  expect(new Set([...records, ...reused]).size).toBe(records.size)
  for (const record of reused) record.free()
})

test('a figure skips all waiting actions before its last step, and strikes or dies on the cell of that step', () => {
  const him = addFigure()
  him.notifyUseSkill(ActionType.ATTACK, 6, 5, 300)
  // these wait for the end of the blow: only the step to the cell 8, 5 and the last blow aren't skipped
  for (const x of [6, 7]) him.notifyWalk(DIR.DIR_RIGHT, x, 5)
  him.notifyUseSkill(ActionType.ATTACK1, 9, 5, 300)
  him.notifyWalk(DIR.DIR_RIGHT, 8, 5)
  him.notifyUseSkill(ActionType.ATTACK2, 9, 5, 300)
  timeUntilEnd(him, ActionType.ATTACK)
  timeUntilEnd(him, ActionType.WALK)
  expect(cellOf(him)).toEqual([8, 5])
  expect(him.actionType).toBe(ActionType.ATTACK2)
  // he dies before the step has begun
  him.notifyUseSkill(ActionType.ATTACK, 9, 5, 300)
  him.notifyWalk(DIR.DIR_RIGHT, 9, 5)
  him.notifyDead()
  step(400)
  expect(cellOf(him)).toEqual([9, 5])
  expect(him.actionType).toBe(ActionType.DIE)
})

test('a thrown figure faces its attacker', () => {
  const him = addFigure()
  him.notifyHitBack(ActionType.RUN, 8, 5, 320)
  expect(him.dir).toBe(DIR.DIR_LEFT)
  expect(timeUntilEnd(him, ActionType.RUN)).toBe(320)
  expect(cellOf(him)).toEqual([8, 5])
})

test('a figure glides to a near correction, and jumps to a distant one', () => {
  const him = addFigure()
  const x = him.node.x
  him.recorrectPos(DIR.DIR_UP, 6, 5)
  expect(cellOf(him)).toEqual([6, 5])
  expect(him.dir).toBe(DIR.DIR_UP)
  expect(him.node.x).toBe(x)
  // half of the time for a correction, and then more than the rest
  him.onFrame(0.075)
  expect(Math.round(him.node.x)).toBe(x + 25)
  him.onFrame(0.1)
  expect(him.node.x).toBe(x + 50)
  him.notifyStopMove(20, 5)
  expect(him.node.x).toBe(20.5 * 50)
})

// ---- death ----

test('a dead monster is removed, but one that can be revived is only hidden', () => {
  const wolf = addFigure({}, MONSTER, 'wolf')
  const boss = addFigure({ [ATT.net_can_relive]: true, [ATT.net_hp]: 0 }, MONSTER, 'boss')
  for (const critter of [wolf, boss]) critter.notifyDead(0.5)
  step(400)
  expect(wolf.isDead()).toBe(true)
  expect(wolf.actionType).toBe(ActionType.Stand)
  step(120)
  expect(wolf.actionType).toBe(ActionType.DIE)
  step(360)
  expect(CritterManager.instance.getCritter('wolf')).toBeNull()
  expect(boss.node.active).toBe(false)
  expect(boss.mHead?.node.active).toBe(false)
  boss.notifyRelive()
  step(20)
  expect(boss.node.active).toBe(true)
  expect(boss.mHead?.node.active).toBe(true)
  expect(boss.actionType).toBe(ActionType.Stand)
  expect(boss.getAttValue(ATT.net_hp)).toBe(1)
})

test('a dead player stays down, whatever he is sent, until he is revived', () => {
  const him = addFigure()
  him.notifyDead()
  step(400)
  him.notifyWalk(DIR.DIR_RIGHT, 6, 5)
  step(1000)
  expect(him.actionType).toBe(ActionType.DIE)
  // the last of eight frames
  expect(him.mCurrentFrame).toBe(7)
  him.notifyRelive({ withEffect: true })
  expect(him.actionType).toBe(ActionType.Stand)
  expect(him.effectComps.has('relive')).toBe(true)
  him.notifyDead(1)
  him.notifyRelive()
  TimeManager.instance.onFrame(2)
  expect(him.actionType).toBe(ActionType.Stand)
})

test('a collected herb disappears, and a monster that is dead from the start isn’t shown', () => {
  addFigure({}, COLLECT, 'herb').notifyDead()
  const corpse = addFigure({ [ATT.net_dead]: true, [ATT.net_can_relive]: true }, MONSTER, 'corpse')
  expect(corpse.node.active).toBe(false)
  expect(cellOf(corpse)).toEqual([5, 5])
  step(400)
  expect(CritterManager.instance.getCritter('herb')).toBeNull()
})

// ---- figures that know their way ----

test('a monster continues its way after a blow, until it is stopped', () => {
  const wolf = addFigure({}, MONSTER, 'wolf') as Monster
  wolf.addWalkPath(DIR.DIR_RIGHT, 3)
  wolf.addWalkPath(DIR.DIR_DOWN, 1)
  wolf.onFrame(0.02)
  expect(wolf.actionType).toBe(ActionType.WALK)
  wolf.notifyUseSkill(ActionType.ATTACK, 9, 5, 100)
  step(2400)
  expect(cellOf(wolf)).toEqual([8, 6])
  wolf.addWalkPath(DIR.DIR_LEFT, 3)
  wolf.doRun()
  expect(wolf.actionType).toBe(ActionType.RUN)
  step(1200)
  expect(cellOf(wolf)).toEqual([5, 6])
  wolf.addWalkPath(DIR.DIR_LEFT, 3)
  wolf.doWalk()
  wolf.cancleMoving()
  wolf.notifyStopMove(5, 6)
  step(1200)
  expect(cellOf(wolf)).toEqual([5, 6])
})

test('a revived monster doesn’t continue the way on which it died', () => {
  const wolf = addFigure({ [ATT.net_can_relive]: true }, MONSTER, 'wolf') as Monster
  wolf.addWalkPath(DIR.DIR_RIGHT, 9)
  step(100)
  wolf.notifyDead()
  step(2000)
  wolf.setLogicPos(20, 20)
  wolf.notifyRelive()
  step(2000)
  expect(cellOf(wolf)).toEqual([20, 20])
  expect(wolf.actionType).toBe(ActionType.Stand)
})

test('a pet runs to its goal and stops there', () => {
  // the lowest speed at which pets run
  const fox = addFigure({ [ATT.net_speed]: 5 }, FOLLOWER, 'fox') as Follower
  fox.moveToPos(12, 7)
  expect(fox.actionType).toBe(ActionType.RUN)
  step(1000)
  expect(cellOf(fox)).toEqual([12, 7])
  expect(fox.actionType).toBe(ActionType.Stand)
  GameAPI.selfPet = null
})

test('the name plates of a crowd are made over several frames, the player’s at once', () => {
  const crowd = Array.from({ length: 40 }, (_, i) => add(`${i}`, CritterType.PLAYER, 5, 5))
  const plates = () => crowd.filter(critter => critter.mHead).length
  const self = addSelf(5, 5)
  expect(self.mHead !== null).toBe(true)
  expect(plates() > 0).toBe(true)
  expect(plates() < 40).toBe(true)
  step(100)
  expect(plates()).toBe(40)
})
