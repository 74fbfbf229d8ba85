import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import type { ATT } from '../../config/ATT'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { put } from '../../core/tables.fixture'
import { loop } from '../../engine/loop'
import { notes } from '../../engine/needs'
import { elementOf } from '../../engine/page/PageSkin'
import { prefabs } from '../../engine/page/prefabs'
import { scenes } from '../../engine/page/scenes'
import { GuideManager } from '../../tasks/guide/GuideManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { startScene } from '../../ui/panels/scene.fixture'
import UIManager from '../../ui/panels/UIManager'
import { SelfData } from '../../world/player/SelfData'
import type BossHelpPanel from './BossHelpPanelUI'
import type FuLiBossTrack from './FuLiBossTrackUI'
import type FuLiBossView from './FuLiBossViewUI'

/** The requests so far: the message id with the values of its body, and a function that answers it. */
let requests: { values: unknown[]; answer(body?: object, result?: number): void }[]
/** The messages that were sent without waiting for an answer: their ids with the values of their bodies. */
let sent: unknown[][]
/** The result code of a refusal. */
const REFUSED = 9
let now = 0
const attributes: Partial<Record<ATT, number>> = {}

beforeEach(async () => {
  notes.write = () => {}
  vi.spyOn(MyLog, 'log').mockReturnValue()
  requests = []
  sent = []
  now = 1_000_000
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation(((id: ProtoId, body: object | null, then: never) => {
    const answer = (reply?: object, result = 0) => (then as (...args: unknown[]) => void)(reply, result)
    requests.push({ values: [id, ...Object.values(body ?? {})], answer })
  }) as never)
  vi.spyOn(NetAPI, 'sendMsg').mockImplementation(((id: ProtoId, body?: object) => {
    sent.push([id, ...Object.values(body ?? {})])
  }) as never)
  // the fourth boss opens tomorrow
  vi.spyOn(ServerTimeUtils, 'getOpenServerDay').mockReturnValue(3)
  vi.spyOn(ServerTimeUtils, 'clientTime', 'get').mockImplementation(() => now)
  GameAPI.selfData = Object.assign(new SelfData(), { level: 40, curMapId: 'm2' })
  vi.spyOn(GameAPI, 'getPlayerValue').mockImplementation(((att: ATT) => attributes[att]) as never)
  put('ItemCfg')
  put('MapPublicCfg', ...[1, 2, 3, 4].map(id => ({ id: `m${id}` })))
  put(
    'ConstCfg',
    { id: 'fuLiEnterCount', value: 3 },
    { id: 'fuLiAssistCount', value: 3 },
    { id: 'fuLiAssistRewardGold', value: 10 },
  )
  put('MapCfg', ...[1, 2, 3, 4].map(id => ({ id: `m${id}`, name: `场${id}`, isSpecial: 1 })))
  put('MonsterCfg', ...[1, 2, 3, 4].map(id => ({ id: `x${id}`, name: `王${id}`, maxHp: 200, resId: 1 })))
  const boss = (id: number) => ({
    id,
    openDay: id,
    mapId: `m${id}`,
    bossId: `b${id}`,
    monsterIds: `x${id}`,
    reliveTime: 10,
    reward: [],
    share: [],
  })
  put('FuLiBossCfg', ...[1, 2, 3, 4].map(boss))
  await startScene()
})
afterEach(() => {
  scenes.end()
  TimeManager.destroyInstance()
  GameAPI.selfData = null
  GuideManager.getAssistYaoQingList().length = 0
  vi.restoreAllMocks()
})

async function show<T extends { refresh(): void }>(path: string): Promise<T> {
  const node = (await prefabs.load(path)).make()
  UIManager.instance?.BottomUILayer.addChild(node)
  const view = node.getComponent('UIBase') as unknown as T
  view.refresh()
  return view
}
const pass = (seconds: number) => {
  for (let i = 0; i < seconds; i++) {
    now += 1000
    TimeManager.instance.onFrame(1)
  }
}

test('pinned bosses come first, and the state of a fallen one is requested again when it respawns', async () => {
  const page = await show<FuLiBossView>('jzboss/FuLiBossViewUI')
  requests[0]?.answer({ list: ['m3', 'm2'] })
  loop.step(0.02)
  expect(page.ScrollView.data.map(({ boss }) => boss.id)).toEqual([3, 2, 1])
  // three visits, and three calls for help with 10 charms each
  expect(page.txt_count.text).toBe('3/3')
  expect(page.txt_assist.text).toBe('0/30')
  expect(requests[1]?.values).toEqual([ProtoId.C_172, 'b3'])
  expect(page.txt_hp.text).toBe('100%')

  // the reply about the first boss arrives when the second one is chosen
  page.ScrollView.select(1)
  requests[1]?.answer({ curHp: 0, reliveTime: 0, guiShu: '' })
  expect(page.txt_hp.text).toBe('100%')
  requests[2]?.answer({ curHp: 0, reliveTime: 90, guiShu: '' })
  expect(page.txt_hp.text).toBe('已死亡')
  expect(page.txt_live_time.text).toBe('00:01:30')
  // the boss respawns after 90 seconds, and the countdown ends a little later
  pass(92)
  expect(requests[3]?.values).toEqual([ProtoId.C_172, 'b2'])
  expect(page.txt_hp.text).toBe('100%')
  // 51 of 200 points of life, rounded up
  requests[3]?.answer({ curHp: 51, reliveTime: 0, guiShu: '' })
  expect(page.txt_hp.text).toBe('26%')
})

test('the toggle of a pinned boss turns back if the server refuses to unpin it', async () => {
  const page = await show<FuLiBossView>('jzboss/FuLiBossViewUI')
  requests[0]?.answer({ list: ['m3'] })
  loop.step(0.02)
  expect(page.Toggle.isChecked).toBe(true)
  elementOf(page.Toggle.node).click()
  expect(requests.at(-1)?.values).toEqual([ProtoId.C_177, 'm3'])
  const requestCount = requests.length
  requests.at(-1)?.answer(undefined, REFUSED)
  expect(page.Toggle.isChecked).toBe(true)
  // the list hasn’t changed, so it isn’t requested again
  expect(requests).toHaveLength(requestCount)
})

test('the panel shows the ranking during the fight and the respawn time after it, and ignores other bosses', async () => {
  // the player is on the map of the second boss
  const panel = await show<FuLiBossTrack>('track/FuLiBossTrackUI')
  expect(sent).toEqual([[ProtoId.C_172, 'b2']])
  const succeeded = 0
  const receive = (id: ProtoId, body: object) =>
    EventUtils.instance.emit(id as never, ...([succeeded, body] as never))
  const state = (id: string, reliveTime: number) =>
    receive(ProtoId.S_172, { monsterRefreshId: id, curHp: 500, reliveTime, guiShu: '' })
  state('b2', 0)
  // the reported 500 points are more than the maximum in the table
  expect(panel.txt_hp.text).toBe('100%')
  expect(panel.txt_live_time.text).toBe('10分钟')
  const row = (playerId: string, damage: number) => ({
    playerId,
    damage,
    name: playerId,
    guiShu: 0,
    familyId: '',
  })
  receive(ProtoId.S_179, { list: [row('a', 3), row('b', 5)] })
  expect(panel.ranking.data.map(({ playerId }) => playerId)).toEqual(['b', 'a'])
  // the state of another boss doesn’t replace the ranking
  state('b3', 90)
  expect(panel.state.active).toBe(false)
  expect(panel.ranking.node.active).toBe(true)
  // 75 minutes until the respawn
  state('b2', 4500)
  expect(panel.state.active).toBe(true)
  expect(panel.ranking.node.active).toBe(false)
  expect(panel.txt_live_time.text).toBe('75:00')
  // after the respawn the panel asks for the new state
  state('b2', 2)
  pass(4)
  expect(sent).toHaveLength(2)
})

test('an answered call for help disappears from the list even if the server refuses', async () => {
  GuideManager.getAssistYaoQingList().push({ id: 'ann', map_id: 'm1', name: '<b>甲' })
  UIManager.instance?.showPanel(PANEL_ID.BossHelpPanel)
  const open = () => UIManager.instance?.getPanelByName<BossHelpPanel>(PANEL_ID.BossHelpPanel)
  await expect.poll(open).toBeTruthy()
  const panel = open() as BossHelpPanel
  const removed = vi.spyOn(UIManager.instance as UIManager, 'removeTipsShortcutBtn')
  loop.step(0.02)
  expect(elementOf(panel.node).textContent).toContain('+10灵符')
  expect(panel.txt_count.text).toBe('剩余协助次数：3次')
  const call = (map: string) => GuideManager.updateFuLiBossXieZhu({ map, id: 'ben', name: '乙' })
  const callers = () => panel.calls.data.map(({ invitation }) => invitation.id)
  call('m1')
  expect(callers()).toEqual(['ann', 'ben'])
  // a call without a map is over
  call('')
  expect(callers()).toEqual(['ann'])
  elementOf(panel.node).querySelector<HTMLElement>('[data-node=btn_help]')?.click()
  expect(requests[0]?.values).toEqual([ProtoId.C_175, 'ann', 'm1'])
  // the last call is answered, so the button that opens this window disappears
  expect(removed.mock.calls.length).toBe(1)
  expect(panel.calls.data.length).toBe(0)
  // the player fights as soon as he arrives
  expect(GameAPI.me.targetCmd).toEqual({ cmd: 'autofight' })
  // he stays where he is, so he doesn’t fight either
  requests[0]?.answer(undefined, REFUSED)
  expect(!!open()).toBe(true)
  expect(GameAPI.me.targetCmd).toBe(null)
})
