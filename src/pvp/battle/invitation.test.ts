import { beforeEach, expect, test, vi } from 'vitest'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { features } from '../../core/features'
import { useFeatures } from '../../core/features.fixture'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import UIManager from '../../ui/panels/UIManager'
import BattleManager from './BattleManager'
import feature from './feature'
import { ArenaButton, BattleMapType } from './kinds'

const { CLOSED, JOIN, SIGNED, ENTER } = ArenaButton
useFeatures(feature)
beforeEach(() => void vi.restoreAllMocks())

interface Offer {
  openPars: string
  isNews(): boolean
}

test('a player is invited once to each round of the great battle that he can join, and not after he was there', () => {
  let round = ''
  vi.spyOn(SysOpenManager.instance, 'getOpenDataById').mockImplementation(id =>
    id === `so_${round}` ? ({ id } as never) : null,
  )
  const offers: [string, () => boolean][] = []
  const offerPanel = (_panel: string, { openPars, isNews }: Offer) => offers.push([openPars, isNews])
  vi.spyOn(UIManager, 'instance', 'get').mockReturnValue({ offerPanel } as never)
  const invitationsFor = (id: string, btnStatus: number) => {
    round = id
    BattleManager.battleInfo = { btnStatus } as never
    offers.length = 0
    for (let i = 0; i < 2; i++) EventUtils.instance.emit(EventType.BATTLE_INFO_CHANGE)
    return offers.map(([invitedTo]) => invitedTo)
  }
  expect(invitationsFor('hd_dfzc_bm', JOIN)).toEqual(['hd_dfzc_bm'])
  const [, isNews] = offers[0] ?? []
  expect(isNews?.()).toBe(true)
  // after he has signed up
  expect(invitationsFor('hd_dfzc_bm', SIGNED)).toEqual([])
  expect(isNews?.()).toBe(false)
  expect(invitationsFor('hd_dfzc_hx', ENTER)).toEqual(['hd_dfzc_hx'])
  EventUtils.instance.emit(EventType.MAP_ENTER, BattleMapType.Battle_50, 'm1')
  expect(invitationsFor('hd_dfzc_hx', ENTER)).toEqual([])
  // only players who have passed the audition are invited to the battle
  expect(invitationsFor('hd_dfzc_js', ENTER)).toEqual(['hd_dfzc_js'])
  expect(invitationsFor('hd_dfzc_js', CLOSED)).toEqual([])
  // the next day
  expect(invitationsFor('', CLOSED)).toEqual([])
  expect(invitationsFor('hd_dfzc_bm', JOIN)).toEqual(['hd_dfzc_bm'])
  // after another character has signed in
  features.runStep('ended')
  expect(invitationsFor('hd_dfzc_bm', JOIN)).toEqual(['hd_dfzc_bm'])
})
