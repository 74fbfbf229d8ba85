import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { ATTACK_MODE, PK_RELATION } from '../../config/enums'
import { BACK, keys } from '../../engine/keys'
import type { Figure } from '../../needs/critterManager'
import { critterManager } from '../../needs/critterManager'
import { itemManager } from '../../needs/itemManager'
import { msgManager } from '../../needs/msgManager'
import { pickManager } from '../../needs/pickManager'
import { quickBarManager } from '../../needs/quickBarManager'
import { skillControl } from '../../needs/skillControl'
import { uiManager } from '../../needs/uiManager'
import type { SelfData } from '../../world/player/SelfData'
import { ConfigAPI } from '../ConfigAPI'
import { EventProxy } from '../EventProxy'
import { EventType } from '../EventType'
import { GameAPI } from '../GameAPI'
import { NetAPI } from '../net/NetAPI'
import { TimeManager } from '../TimeManager'
import { KeyCodeManager } from './KeyCodeManager'

/** The id of the player's guild. No other attribute of him is read here. */
let guild = ''
const pickup = vi.fn()
const send = vi.fn()
/** The last level at which players can't change their attack mode. */
const BEGINNER_LEVEL = 40

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(uiManager, 'exists').mockReturnValue(true)
  vi.spyOn(pickManager, 'doAutoPickup').mockImplementation(pickup)
  vi.spyOn(NetAPI, 'sendMsg').mockImplementation(send)
  guild = ''
  const self = { level: BEGINNER_LEVEL + 1, attackMode: ATTACK_MODE.PEACE, gm: 0, curMapId: 'm1' }
  GameAPI.selfData = { ...self, critterData: { getValue: () => guild } } as unknown as SelfData
  DataManager.setTable('ConstCfg', [['pkLv', { id: 'pkLv', value: BEGINNER_LEVEL }]])
  const pkmodes = [ATTACK_MODE.PEACE, ATTACK_MODE.FAMLIY, ATTACK_MODE.TEAM]
  DataManager.setTable('MapCfg', [['m1', { id: 'm1', pkmodes }]] as never)
  KeyCodeManager.getInstance().init()
})
afterEach(() => {
  KeyCodeManager.destroyInstance()
  TimeManager.destroyInstance()
  GameAPI.selfData = null
  ConfigAPI.isMobile = true
  vi.restoreAllMocks()
  vi.clearAllMocks()
  vi.useRealTimers()
})

test('reports the number of every pressed key, also of those with a function of their own', () => {
  // F13 has no number
  const numbers = { KeyQ: 81, Digit1: 49, Numpad1: 97, Enter: 13, Space: 32, F13: 0 }
  const reported: number[] = []
  const group = EventProxy.create()
  group.addEvent(EventType.KEY_DOWN, code => reported.push(code))
  for (const key of Object.keys(numbers)) keys.send('down', key)
  group.removeAllEventListeners()
  expect(reported).toEqual(Object.values(numbers))
  // Space picks up items
  expect(pickup).toHaveBeenCalledOnce()
})

test('uses the keys of quick slots only in the desktop layout', () => {
  const slot = vi
    .spyOn(quickBarManager, 'getQuickBarDataByKeyCode')
    .mockReturnValue({ isSkill: true, id: '10000001' })
  const cast = vi.spyOn(skillControl, 'manaulUseSkill').mockImplementation(() => {})
  const use = vi.spyOn(itemManager, 'try2UseItemById').mockImplementation(() => {})
  vi.spyOn(itemManager, 'isEquipment').mockImplementation(id => id === 'e1')
  keys.send('down', 'Space')
  expect([cast.mock.calls.length, pickup.mock.calls.length]).toEqual([0, 1])

  ConfigAPI.isMobile = false
  keys.send('down', 'Space')
  // equipment isn't put on by a key
  for (const id of ['e1', '20001']) {
    slot.mockReturnValue({ isSkill: false, id })
    keys.send('down', 'Space')
  }
  expect(cast.mock.calls).toEqual([[10000001]])
  expect(use.mock.calls).toEqual([['20001']])
  expect(pickup).toHaveBeenCalledTimes(1)
})

test('closes the front window by Escape or the back button, and opens the skill editor by Delete for game masters', () => {
  const close = vi.spyOn(uiManager, 'closeEscPanel').mockImplementation(() => {})
  const back = vi.spyOn(uiManager, 'goBack').mockImplementation(() => {})
  keys.send('down', BACK)
  expect([back.mock.calls.length, close.mock.calls.length]).toEqual([1, 0])
  const show = vi.spyOn(uiManager, 'showOrHidePanel').mockImplementation(() => {})
  keys.send('down', 'Escape')
  keys.send('down', 'Delete')
  expect([close.mock.calls.length, show.mock.calls.length]).toEqual([1, 0])
  Object.assign(GameAPI.me, { gm: 1 })
  keys.send('down', 'Delete')
  expect(show).toHaveBeenCalledWith('SkillEditPanel')
})

const { PEACE, FAMLIY: GUILD } = ATTACK_MODE
/** The attack modes that the client has requested. */
const requestedModes = () => send.mock.calls.map(([id, { mode }]) => id === ProtoId.C_610 && mode)

test('switches through the attack modes that the player can use', () => {
  // without a guild and a team there is only peace
  keys.send('down', 'KeyH')
  expect(send).not.toHaveBeenCalled()
  guild = 'g1'
  keys.send('down', 'KeyH')
  expect(requestedModes()).toEqual([GUILD])
})

test('switches further at each press, even if the server has not answered the last one yet', () => {
  guild = 'g1'
  const answers: (() => void)[] = []
  vi.spyOn(NetAPI, 'afterAnswers').mockImplementation(run => void answers.push(run))
  for (let i = 0; i < 3; i++) keys.send('down', 'KeyH')
  expect(requestedModes()).toEqual([GUILD, PEACE, GUILD])
  // the server has refused all three, so the player is still at peace
  for (const answer of answers) answer()
  send.mockClear()
  keys.send('down', 'KeyH')
  expect(requestedModes()).toEqual([GUILD])
  // the choice outlasts this test, so it has to end
  answers.at(-1)?.()
})

test("doesn't switch the attack mode of a beginner, and tells him from which level he can", () => {
  guild = 'g1'
  const showMsg = vi.spyOn(msgManager, 'showMsg').mockImplementation(() => {})
  Object.assign(GameAPI.me, { level: BEGINNER_LEVEL })
  keys.send('down', 'KeyH')
  expect(send).not.toHaveBeenCalled()
  expect(showMsg.mock.calls[0]?.[0]).toEqual(expect.stringContaining('41级'))
})

test('targets only living, visible enemies that can be selected', () => {
  const [NPC, PLAYER, MONSTER] = [100, 101, 102]
  const clicked: string[] = []
  const figure = (name: string, type: number, more: Record<number, unknown> = {}, dead = false) => {
    const attributes: Record<number, unknown> = { [ATT.net_pk_relation]: PK_RELATION.ENEMY, ...more }
    return {
      type,
      isDead: () => dead,
      getAttValue: (att: ATT) => attributes[att],
      doMouseClick: () => clicked.push(name),
    } as unknown as Figure
  }
  const all = [
    figure('npc', NPC),
    figure('dead', MONSTER, {}, true),
    figure('hidden', PLAYER, { [ATT.attr_yinshen]: 1 }),
    figure('barred', MONSTER, { [ATT.net_not_selected]: 1 }),
    figure('friend', PLAYER, { [ATT.net_pk_relation]: PK_RELATION.FRIEND }),
  ]
  vi.spyOn(critterManager, 'getNearCritters').mockImplementation(isWanted => all.filter(isWanted))
  keys.send('down', 'Backquote')
  expect(clicked).toEqual([])
  all.push(figure('wolf', MONSTER))
  keys.send('down', 'Backquote')
  expect(clicked).toEqual(['wolf'])
})

test('counts Ctrl as held while the keyboard reports it', () => {
  const frame = () => {
    vi.advanceTimersByTime(50)
    TimeManager.instance.onFrame(0.05)
  }
  keys.send('down', 'ControlLeft')
  for (let i = 0; i < 3; i++) {
    frame()
    keys.send('held', 'ControlLeft')
  }
  expect(ConfigAPI.isCtrlDown).toBe(true)
  // without a report for two frames, its release was lost
  frame()
  frame()
  expect(ConfigAPI.isCtrlDown).toBe(false)
  keys.send('down', 'ControlRight')
  keys.send('up', 'ControlRight')
  expect(ConfigAPI.isCtrlDown).toBe(false)
})

test('ignores keys after its end', () => {
  KeyCodeManager.destroyInstance()
  keys.send('down', 'Space')
  expect(pickup).not.toHaveBeenCalled()
})
