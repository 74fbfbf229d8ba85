import { expect, onTestFinished, test, vi } from 'vitest'
import { ConfigAPI } from '../../core/ConfigAPI'
import { GameAPI } from '../../core/GameAPI'
import { faults } from '../../engine/faults'
import { MapScene } from '../map/MapScene'
import { Character } from './Character'
import { Critter } from './Critter'
import { ModelType } from './CritterConst'
import { CritterData } from './CritterData'
import { CritterManager } from './CritterManager'
import { DressComp } from './DressComp'
import { EffectComp } from './EffectComp'
import { ATT, add, addSelf, CritterType, root, step, useEntities } from './entities.fixture'
import { Item } from './Item'
import { Monster } from './Monster'
import { Pet } from './Pet'
import { Trap } from './Trap'

useEntities()

const manager = () => CritterManager.instance
const idsOf = (list: readonly Critter[]) => list.map(c => c.id).sort()
const { MONSTER, NPC, PLAYER, ITEM, PET, TRAP, COLLECT, NONE } = CritterType

test('each figure is created once, with the class of its type', () => {
  const self = addSelf(5, 5)
  expect(self).toBeInstanceOf(Character)
  expect(manager().playerCritter).toBe(self)
  for (const [type, kind] of [
    [MONSTER, Monster],
    [ITEM, Item],
    [PET, Pet],
    [TRAP, Trap],
    [COLLECT, Critter],
  ] as const)
    expect(add(`${type}`, type, 1, 1)).toBeInstanceOf(kind)
  const first = add('a', PLAYER, 1, 1)
  expect(manager().addCritter('a', new CritterData())).toBe(first)
  expect(manager().mCritterDataMap.get('a')).toBe(first.getData())
})

test('the player himself loads first, then monsters from near to far, and other players last', () => {
  addSelf(5, 5)
  add('player', PLAYER, 5, 6)
  add('far', MONSTER, 15, 5)
  add('near', MONSTER, 7, 5)
  const rankOf = (id: string) => manager().getCritter<Critter>(id)?.dressComps[ModelType.Cloth]?.rank() ?? 0
  expect(['player', 'far', 'near', 'me'].sort((a, b) => rankOf(a) - rankOf(b))).toEqual([
    'me',
    'near',
    'far',
    'player',
  ])
})

test('townspeople are shown if the player is less than 20 cells away', () => {
  const self = addSelf(0, 0)
  const near = add('near', NPC, 19, 19)
  const far = add('far', NPC, 20, 1)
  expect(near.isAttached()).toBe(false)
  step(20)
  expect(near.isAttached()).toBe(true)
  expect(near.node.active).toBe(true)
  expect(far.isAttached()).toBe(false)
  self.setLogicPos(10, 0)
  step(20)
  expect(far.node.active && far.isAttached()).toBe(true)
  self.setLogicPos(39, 0)
  step(20)
  expect(near.node.active).toBe(false)
  expect(far.node.active).toBe(true)
})

test('townspeople on the screen are shown at any distance, as at the edge of a map', () => {
  const { curViewSize } = ConfigAPI
  onTestFinished(() => {
    ConfigAPI.curViewSize = curViewSize
  })
  // a cell is 50 pixels wide, so about 26 columns are visible on each side of the player
  ConfigAPI.curViewSize = { width: 2600, height: 750 }
  root.addComponent(MapScene)
  addSelf(0, 0)
  const [seen, far] = [25, 32].map(x => add(`${x}`, NPC, x, 1))
  step(20)
  expect(seen?.isAttached()).toBe(true)
  expect(far?.isAttached()).toBe(false)
})

test('a figure that is removed during a frame disappears after it, and doesn’t disturb the others', () => {
  addSelf(5, 5)
  const seen: string[] = []
  for (const id of ['a', 'b', 'c']) {
    const critter = add(id, MONSTER, 1, 1)
    critter.onFrame = () => {
      seen.push(id)
      if (id === 'a') for (const removed of ['a', 'b']) manager().removeCritter(removed)
    }
  }
  manager().onFrame(0.02)
  expect(seen).toEqual(['a', 'b', 'c'])
  expect(idsOf(manager().getCritterByType(MONSTER))).toEqual(['c'])
})

test('a long frame has several moves, so that the player can decide in between', () => {
  const move = vi.spyOn(add('a', PLAYER, 1, 1), 'onFrame').mockReturnValue()
  for (const seconds of [0.02, 0.4]) manager().onFrame(seconds)
  expect(move.mock.calls.flat()).toEqual([0.02, 0.2, 0.2])
})

test('a crowd is created over several frames: requested figures at once, removed ones never', () => {
  const addCrowd = (tag: string, ids: readonly string[]) =>
    manager().bring(ids.map(id => [id, () => add(id, PLAYER, 1, 1, { [ATT.net_name]: tag })] as const))
  const crowd = Array.from({ length: 40 }, (_, i) => `${i}`)
  addCrowd('first', crowd)
  // however long the frame is
  manager().onFrame(1)
  expect(manager().critterArr.length).toBeLessThan(40)
  expect(manager().getCritter('39')?.id).toBe('39')
  manager().removeCritter('38')
  // a newer message about a figure that isn't there yet
  addCrowd('second', ['37'])
  step(200)
  expect(idsOf(manager().getCritterByType(PLAYER))).toEqual(crowd.filter(id => id !== '38').sort())
  expect(manager().getCritter('37')?.getAttValue(ATT.net_name)).toBe('second')
})

test('figures are sorted every fourth frame, and at once when an effect is added', () => {
  const [low, high] = [add('low', PLAYER, 1, 20), add('high', PLAYER, 1, 2)]
  /** The ids of the figures in the order in which they are drawn; their nodes are named "id_type". */
  const order = () =>
    root.children[0]?.children.filter(n => n.components.length).map(n => n.name.split('_')[0])
  for (let i = 0; i < 3; i++) manager().onFrame(0)
  expect(manager().critterArr).toEqual([low, high])
  manager().onFrame(0)
  expect(manager().critterArr).toEqual([high, low])
  expect(order()).toEqual(['high', 'low'])
  low.setLogicPos(1, 1)
  const effect = EffectComp.create()
  manager().addEffect(effect)
  manager().onFrame(0)
  expect(manager().critterArr).toEqual([low, high])
  manager().removeEffect(effect)
  expect(manager().mMapEffects).toEqual([])
  expect(effect.node.isValid).toBe(false)
})

test('the player is drawn over a crowd that covers him, and half transparent over fire', () => {
  const { node } = addSelf(5, 5)
  const image = () => {
    step(250)
    const seen = root.find('critters/image')
    return seen?.active ? seen.opacity : 0
  }
  add('behind', PLAYER, 5, 4)
  add('beside', PLAYER, 6, 5)
  add('fallen', PLAYER, 5, 6, { [ATT.net_dead]: 1 })
  const hidden = add('hidden', PLAYER, 5, 6)
  hidden.node.active = false
  expect(image()).toBe(0)
  const fire = EffectComp.create()
  fire.node.setPosition(node.x, node.y)
  fire.node.zIndex = node.zIndex
  manager().addEffect(fire)
  // 128 of 255
  expect(image()).toBe(128)
  hidden.node.active = true
  expect(image()).toBe(255)
})

test('an afterimage of another player shows the same pictures as he does, which may be smaller in a crowd', () => {
  const other = add('other', PLAYER, 5, 5)
  step(20)
  const isDash = true
  other.actionComp?.move2CellPos(400, 9, 5, isDash)
  step(200)
  const layer = root.find('critters/canying/dress')?.getComponent(DressComp)
  expect(layer?.isOfMany).toBe(true)
})

test('searches by type and distance, from the player or a given cell', () => {
  addSelf(10, 10)
  add('near', PLAYER, 15, 15)
  add('far', PLAYER, 30, 10)
  add('drop', ITEM, 39, 39)
  add('dead', MONSTER, 11, 10, { [ATT.net_dead]: true })
  expect(idsOf(manager().getAroundCritters(PLAYER))).toEqual(['near'])
  expect(idsOf(manager().getAroundCritters(MONSTER))).toEqual([])
  // drops are found on the whole map, and all figures with a range of 0
  expect(idsOf(manager().getAroundCritters(ITEM))).toEqual(['drop'])
  expect(idsOf(manager().getAroundCritters(PLAYER, { range: 0 }))).toEqual(['far', 'near'])
  expect(idsOf(manager().getAroundCritters(NONE, { x: 30, y: 10, range: 3 }))).toEqual(['far'])
  // a row or column of 0 counts as no cell, so the search is around the player
  expect(idsOf(manager().getAroundCritters(PLAYER, { x: 30, y: 0, range: 3 }))).toEqual([])
  expect(idsOf(manager().getNearCritters(c => c.type === PLAYER))).toEqual(['near'])
  expect(manager().getNearCritters(() => true, 0)).toEqual([])
})

test('a search on one cell leaves out dead monsters', () => {
  add('dead', MONSTER, 11, 10, { [ATT.net_dead]: true })
  expect(idsOf(manager().getCritterAtPos(11, 10, NONE))).toEqual([])
  add('wolf', MONSTER, 11, 10)
  expect(idsOf(manager().getCritterAtPos(11, 10, NONE))).toEqual(['wolf'])
})

test('searches in a direction, without dead monsters and summoned creatures', () => {
  add('dead', MONSTER, 11, 10, { [ATT.net_dead]: true })
  add('summoned', MONSTER, 12, 10, { [ATT.net_owner_id]: 'somebody' })
  // From the cell 10, 10 to the right: one is 3 cells ahead and 2 aside, which is within 45 degrees. The other is 2
  // ahead and 3 aside.
  add('inside', MONSTER, 13, 8)
  add('outside', MONSTER, 12, 7)
  const right = 2
  expect(idsOf(manager().getSectorCritters(MONSTER, 10, 10, 5, right))).toEqual(['inside'])
  // a band of 5 cells to the right, 3 or 5 wide
  expect(idsOf(manager().getRectangeCritters(MONSTER, 10, 10, 5, 3, right))).toEqual([])
  expect(idsOf(manager().getRectangeCritters(MONSTER, 10, 10, 5, 5, right))).toEqual(['inside'])
})

test('a tap selects townspeople first, then the figure furthest back, and peaceful players last', () => {
  addSelf(5, 5)
  const front = add('front', MONSTER, 8, 9)
  const back = add('back', MONSTER, 8, 8)
  add('passer-by', PLAYER, 8, 7)
  add('npc', NPC, 8, 9)
  step(100)
  // a point that all of them cover
  const touch = () => manager().getTouchCritter(front.node.x, front.node.y + 75)?.id
  expect(touch()).toBe('npc')
  manager().removeCritter('npc')
  expect(touch()).toBe('back')
  back.setAttValue(ATT.net_not_selected, true)
  expect(touch()).toBe('front')
  // hidden figures can't be selected
  front.setAttValue(ATT.net_hide, true)
  expect(touch()).toBe('passer-by')
  manager().removeCritter('passer-by')
  expect(touch()).toBeUndefined()
})

test('a tap on the player himself selects nobody', () => {
  const { node } = addSelf(5, 5)
  expect(manager().getTouchCritter(node.x, node.y + 20)).toBeNull()
})

test('a change of map keeps the player, and townspeople if they are on the new map too', () => {
  const self = addSelf(5, 5)
  GameAPI.selfPet = add<Pet>('fox', PET, 5, 6)
  add('npc', NPC, 6, 6)
  let disposed = 0
  manager().addSkillEffect({
    hasBegun: true,
    onFrame() {},
    isEnd: () => false,
    dispose: () => void disposed++,
  })
  manager().removeAllCritter(NPC)
  expect([...manager().critterMap.keys()]).toEqual(['me', 'npc'])
  expect(disposed).toBe(1)
  expect(GameAPI.selfPet).toBeNull()
  manager().removeAllCritter()
  expect([...manager().critterMap.values()]).toEqual([self])
})

test('skill effects are updated until their end, and begin and end in common frames', () => {
  const log: string[][] = []
  let now: string[] = []
  const start = (name: string, frames: number) => {
    const effect = {
      hasBegun: false,
      onFrame() {
        if (!effect.hasBegun) now.push(`${name} begins`)
        effect.hasBegun = true
        frames--
      },
      isEnd: () => frames <= 0,
      dispose: () => void now.push(`${name} ends`),
    }
    manager().addSkillEffect(effect)
  }
  const pass = (frames: number) => {
    for (let i = 0; i < frames; i++) {
      manager().onFrame(0)
      if (now.length) log.push(now)
      now = []
    }
  }
  start('first', 4)
  pass(1)
  start('second', 2)
  pass(20)
  expect(log.flat().sort()).toEqual(['first begins', 'first ends', 'second begins', 'second ends'])
  // some of these four moments share a frame
  expect(log.length).toBeLessThan(4)
})

test('an effect that fails is removed, and the frame continues', () => {
  const reported = vi.spyOn(faults, 'report').mockReturnValue()
  const dispose = vi.fn()
  const onFrame = () => {
    throw new Error('no target')
  }
  manager().addSkillEffect({ hasBegun: true, onFrame, isEnd: () => false, dispose })
  const [low, high] = [add('low', PLAYER, 1, 20), add('high', PLAYER, 1, 2)]
  for (let i = 0; i < 4; i++) manager().onFrame(0)
  expect(manager().critterArr).toEqual([high, low])
  expect(reported).toHaveBeenCalledTimes(1)
  expect(dispose).toHaveBeenCalledTimes(1)
})
