import { beforeEach, expect, test, vi } from 'vitest'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { features } from '../../core/features'
import { useFeatures } from '../../core/features.fixture'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import UIManager from '../../ui/panels/UIManager'
import BattleManager from './BattleManager'
import feature from './feature'
import { BattleMapType } from './kinds'

useFeatures(feature)
beforeEach(() => void vi.restoreAllMocks())

interface Offered {
  openPars: string
  isNews(): boolean
}

test('whoever may come to a round of the great battle is told once, and not after he was there', () => {
  let round = ''
  vi.spyOn(SysOpenManager.instance, 'getOpenDataById').mockImplementation(id =>
    id === `so_${round}` ? ({ id } as never) : null,
  )
  const offers: [string, () => boolean][] = []
  const offerPanel = (_panel: string, { openPars, isNews }: Offered) => offers.push([openPars, isNews])
  vi.spyOn(UIManager, 'instance', 'get').mockReturnValue({ offerPanel } as never)
  const tell = (id: string, btnStatus: number) => {
    round = id
    BattleManager.battleInfo = { btnStatus } as never
    offers.length = 0
    for (let i = 0; i < 2; i++) EventUtils.instance.emit(EventType.BATTLE_INFO_CHANGE)
    return offers.map(([told]) => told)
  }
  expect(tell('hd_dfzc_bm', 1)).toEqual(['hd_dfzc_bm'])
  const [, isNews] = offers[0] ?? []
  expect(isNews?.()).toBe(true)
  // he has signed up
  expect([tell('hd_dfzc_bm', 2), isNews?.()]).toEqual([[], false])
  expect(tell('hd_dfzc_hx', 3)).toEqual(['hd_dfzc_hx'])
  EventUtils.instance.emit(EventType.MAP_ENTER, BattleMapType.Battle_50, 'm1')
  expect(tell('hd_dfzc_hx', 3)).toEqual([])
  // he has passed; others would read that it is closed for them
  expect(tell('hd_dfzc_js', 3)).toEqual(['hd_dfzc_js'])
  expect(tell('hd_dfzc_js', 0)).toEqual([])
  // the next day
  expect([tell('', 0), tell('hd_dfzc_bm', 1)]).toEqual([[], ['hd_dfzc_bm']])
  // another character signs in
  features.tell('ended')
  expect(tell('hd_dfzc_bm', 1)).toEqual(['hd_dfzc_bm'])
})
