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
/** The rounds of the great battle: players sign up, the audition selects some of them, and these fight the final. */
const [SIGN_UP, AUDITION, FINAL] = ['hd_dfzc_bm', 'hd_dfzc_hx', 'hd_dfzc_js'] as const
const NO_ROUND = ''

useFeatures(feature)
beforeEach(() => void vi.restoreAllMocks())

/** The parameters with which the window manager is asked to show an invitation. */
interface Offer {
  /** The round. */
  openPars: string
  isNews(): boolean
}

test('a player is invited once to each round of the great battle that he can join, and not after he was there', () => {
  let round: string = NO_ROUND
  vi.spyOn(SysOpenManager.instance, 'getOpenDataById').mockImplementation(id =>
    id === `so_${round}` ? ({ id } as never) : null,
  )
  const offers: [string, () => boolean][] = []
  const offerPanel = (_panel: string, offer: Offer) => offers.push([offer.openPars, offer.isNews])
  vi.spyOn(UIManager, 'instance', 'get').mockReturnValue({ offerPanel } as never)
  /** The invitations that appear during a round while the arena's button is in a state. The state arrives twice. */
  const invitationsFor = (id: string, btnStatus: ArenaButton) => {
    round = id
    BattleManager.battleInfo = { btnStatus } as never
    offers.length = 0
    for (let i = 0; i < 2; i++) EventUtils.instance.emit(EventType.BATTLE_INFO_CHANGE)
    return offers.map(([invitedTo]) => invitedTo)
  }
  expect(invitationsFor(SIGN_UP, JOIN)).toEqual([SIGN_UP])
  const [, isNews] = offers[0] ?? []
  expect(isNews?.()).toBe(true)
  // after he has signed up
  expect(invitationsFor(SIGN_UP, SIGNED)).toEqual([])
  expect(isNews?.()).toBe(false)
  expect(invitationsFor(AUDITION, ENTER)).toEqual([AUDITION])
  // the player was on the battlefield
  EventUtils.instance.emit(EventType.MAP_ENTER, BattleMapType.Battle_50, 'm1')
  expect(invitationsFor(AUDITION, ENTER)).toEqual([])
  // only players who have passed the audition are invited to the final
  expect(invitationsFor(FINAL, ENTER)).toEqual([FINAL])
  expect(invitationsFor(FINAL, CLOSED)).toEqual([])
  // the next day
  expect(invitationsFor(NO_ROUND, CLOSED)).toEqual([])
  expect(invitationsFor(SIGN_UP, JOIN)).toEqual([SIGN_UP])
  // after another character has signed in
  features.runStep('ended')
  expect(invitationsFor(SIGN_UP, JOIN)).toEqual([SIGN_UP])
})
