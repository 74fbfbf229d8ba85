import { beforeEach, expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { PK_RELATION } from '../../config/enums'
import { AudioManager } from '../../core/AudioManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { useFeatures } from '../../core/features.fixture'
import { add, addSelf, CritterType, step, useEntities } from '../figures/entities.fixture'
import sounds from './feature'

useEntities()
useFeatures(sounds)

const bus = EventUtils.instance
/** The pieces of music and sounds that have been played. */
const heard: string[] = []
/** What has been heard since the last call. */
const heardSince = () => heard.splice(0)
const monster = (id: string, row: string) =>
  add(id, CritterType.MONSTER, 5, 5, {
    [ATT.net_template_id]: row,
    [ATT.net_pk_relation]: PK_RELATION.ENEMY,
  })
/** Puts the player on a map with two pieces of music, next to a wolf and a dragon. */
function arrive(columns = {}): void {
  const place = { id: 'm1', name: '', resId: '', enterX: 0, enterY: 0 }
  DataManager.setTable('MapCfg', [['m1', { ...place, music: ['woods', 'field'], ...columns }]])
  DataManager.setTable('MonsterCfg', [
    ['wolf', { quality: 0 }],
    ['dragon', { quality: 3 }],
  ] as never)
  addSelf(4, 4)
  monster('w', 'wolf')
  monster('d', 'dragon')
  bus.emit(EventType.MAP_LOADED)
}

beforeEach(() => {
  heard.length = 0
  vi.spyOn(AudioManager, 'playMusic').mockImplementation(name => void heard.push(name))
  vi.spyOn(AudioManager, 'playSound').mockImplementation(name => void heard.push(name))
})

test('the pieces of a map are played in turn', () => {
  arrive()
  // the next piece begins after 320 s
  step(700_000)
  expect(heard).toEqual(['woods', 'field', 'woods'])
})

// `HURTED` reports the life that is left. The music of a fight ends 12 s after the last hit, or 4 s after the boss's
// death.
test('a boss fight has its own music until the boss is dead, or hasn’t been hit for a while', () => {
  arrive()
  bus.emit(EventType.HURTED, 'w', 5)
  expect(heardSince()).toEqual(['woods', 'hit'])
  bus.emit(EventType.HURTED, 'd', 5)
  step(11_000)
  bus.emit(EventType.HURTED, 'd', 4)
  step(11_000)
  expect(heardSince()).toEqual(['hit', 'boss', 'hit', 'boss'])
  step(2000)
  expect(heardSince()).toEqual(['woods'])
  bus.emit(EventType.HURTED, 'd', 0)
  bus.emit(EventType.CRITTER_DEAD, 'd')
  step(5000)
  expect(heard).toEqual(['hit', 'boss', 'die', 'boss', 'woods'])
})

test('an arena keeps its music during a boss fight', () => {
  arrive({ isArena: 1, music: ['war'] })
  bus.emit(EventType.HURTED, 'd', 5)
  expect(heard).toEqual(['war', 'hit'])
})

test('a boss roars when it first appears, but not each time it comes into sight', () => {
  arrive()
  bus.emit(EventType.ADD_MONSTER, ['w'])
  bus.emit(EventType.ADD_MONSTER, ['w', 'd'])
  bus.emit(EventType.ADD_MONSTER, ['d'])
  expect(heard).toEqual(['woods', 'roar'])
})
