import { afterEach, expect, test, vi } from 'vitest'
import { SelfControl } from '../../combat/auto/SelfControl'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { MapManager } from '../../world/map/MapManager'
import { SelfData } from '../../world/player/SelfData'
import type { BossEntry } from './groups'
import { goToBoss } from './travel'

afterEach(() => {
  GameAPI.selfData = GameAPI.self = null
  vi.restoreAllMocks()
})

test.each([
  ['near him walks there', 'm1', 20, ['m1', 30, 30], 0],
  ['far off on his map is taken there', 'm1', 120, undefined, 1],
  ['elsewhere is taken there', 'm2', 20, undefined, 1],
])('who is %s', (_, map, x, way, flights) => {
  const king = { id: '1', mapId: 'm1', monConfig: 'king', at: [30, 30], transfer: 't1' }
  DataManager.setTable('TJBossCfg', [['1', king]] as never)
  GameAPI.selfData = Object.assign(new SelfData(), { curMapId: map })
  GameAPI.self = { logicX: x, logicY: 30 } as never
  const walks = vi.spyOn(SelfControl, 'startAutoMoveToMap').mockReturnValue()
  const flight = vi.fn()
  vi.spyOn(MapManager, 'getInstance').mockReturnValue({ flyByTransfer: flight } as never)
  goToBoss([{ jz_id: '1' } as BossEntry])
  expect([walks.mock.lastCall?.slice(0, 3), flight.mock.calls.length]).toEqual([way, flights])
})
