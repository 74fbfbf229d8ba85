// Handing gear in for red packets, while new items keep arriving.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import constants from '../../../content/tables/ConstCfg'
import equipment from '../../../content/tables/EquipCfg'
import offers from '../../../content/tables/HBRecycleCfg'
import things from '../../../content/tables/ItemCfg'
import packets from '../../../content/tables/ItemCfg.packets'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { notes } from '../../engine/needs'
import { Button } from '../../engine/page/Button'
import { scenes } from '../../engine/page/scenes'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { change, item, load } from '../../items/things/bag.fixture'
import owning from '../../items/things/feature'
import { ItemManager } from '../../items/things/ItemManager'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { PfManger } from '../../platform/channel/PfManger'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { startScene, tap } from '../../ui/panels/scene.fixture'
import type { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import { SelfData } from '../../world/player/SelfData'
import type DanjianView from './DanjianViewUI'
import feature from './feature'
import { HBManager } from './HBManager'
import type HBRecyclePanel from './HBRecyclePanelUI'
import { Kind } from './rules'
import type TaozhuangView from './TaozhuangViewUI'

useFeatures(owning, feature)

type Answer = (reply: unknown, result: number) => void
let requests: { id: ProtoId; body: unknown; answer: Answer }[] = []
let values: Partial<Record<ATT, number>> = {}
const DAY = 86_400_000

beforeEach(async () => {
  notes.write = () => {}
  for (const kind of ['log', 'info'] as const) vi.spyOn(console, kind).mockImplementation(() => {})
  requests = []
  values = {}
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((id, body, answer) => {
    requests.push({ id, body, answer: answer as unknown as Answer })
  })
  vi.spyOn(GameAPI, 'getPlayerValue').mockImplementation(att => values[att as ATT] ?? 0)
  for (const { name, entries } of [constants, equipment, offers]) DataManager.setTable(name, entries as never)
  DataManager.setTable('ItemCfg', [...things.entries, ...packets.entries])
  GameAPI.selfData = Object.assign(new SelfData(), { level: 80 })
  for (const systems of [sysOpenManager, SysOpenManager.instance])
    vi.spyOn(systems, 'isOpenById').mockReturnValue(true)
  const opened = ServerTimeUtils.getSvrTime() - 1000
  Object.assign(ServerTimeUtils, { svrOpenTime: opened, birthOpenServerTime: opened })
  HBManager.init()
  await startScene()
})
afterEach(() => {
  scenes.end()
  ItemManager.destroyInstance()
  TimeManager.destroyInstance()
  GameAPI.selfData = null
  vi.restoreAllMocks()
})

const panel = () => UIManager.instance?.getPanelByName<HBRecyclePanel>(PANEL_ID.HBRecyclePanel) ?? null
async function open<V extends UIBase>(tab: number | string, name: string): Promise<V> {
  UIManager.instance?.showPanel(PANEL_ID.HBRecyclePanel, tab)
  const view = () => panel()?.subNode.find(name)?.getComponent('UIBase') as V | null | undefined
  await expect.poll(view).toBeTruthy()
  return view() as V
}
const shownTabs = () => [0, 1, 2, 3, 4, 5].filter(i => panel()?.tab.getToggleActive(i))
const worn = ['EB839', 'EB839'].map((id, i) => item(id, 9 + i, {}, 2))

test('a press claims its row once, and the rows keep their order', async () => {
  load(item('EB539', 0), item('EB439', 5), ...worn)
  const { offers } = await open<DanjianView>(0, 'DanjianViewUI')
  const button = (row: number) => offers.rightList.getItemByListId(row)?.find('buyBackBtn')
  const shown = () => [offers.rightList.data.slice(0, 2).map(({ id }) => id), GameAPI.me.recycleSelfInfo]
  const both = shown()[0] as string[]
  expect([...both].sort()).toEqual(['d439', 'd539'])
  const [first = '', second = ''] = both
  tap(button(0))
  change({ addList: [item('EB339', 7)] })
  expect(requests.map(({ id, body }) => [id, body])).toEqual([[ProtoId.C_219, { id: first }]])
  requests[0]?.answer(null, 0)
  expect(shown()).toEqual([both, { [first]: 1 }])
  // a refusal changes nothing
  tap(button(1))
  requests[1]?.answer(null, 2191)
  expect(shown()).toEqual([both, { [first]: 1 }])
  // after a lost answer the page can be used again
  tap(button(1))
  requests[2]?.answer(null, NetAPI.LOST)
  tap(button(1))
  expect(requests.slice(1).map(({ body }) => body)).toEqual(Array(3).fill({ id: second }))
})

test('claiming all offers needs a confirmation, too, if a piece is better than the worn one', async () => {
  load(item('EB539', 0), item('EB439', 5))
  vi.spyOn(PfManger, 'isBellwyn', 'get').mockReturnValue(true)
  const ask = vi.spyOn(PopManager, 'openPop').mockReturnValue()
  const { getAllBtn } = await open<DanjianView>(0, 'DanjianViewUI')
  tap(getAllBtn.node)
  expect(ask).toHaveBeenCalledOnce()
  expect(requests).toHaveLength(0)
  ask.mock.lastCall?.[1]?.()
  expect(requests.map(({ id }) => id)).toEqual([ProtoId.C_219, ProtoId.C_219])
})

test('the red packet of a suit can be claimed when all its pieces were handed in', async () => {
  const set = offers.entries.find(([id]) => id === 't7')?.[1].equipId ?? []
  const pieces = set.map((id, i) => item(id, i))
  // the slots of the pieces; bracelets and rings have two
  const places = [[2], [3], [4, 5], [6, 7], [8], [9]]
  const better = set.map(id => id.replace('EB7', 'EB9'))
  load(
    ...pieces.slice(0, 2),
    ...better.flatMap((id, i) => (places[i] ?? []).map(place => item(id, place, {}, 2))),
  )
  const view = await open<TaozhuangView>(2, 'TaozhuangViewUI')
  const part = (name: string) => view.rows.getItemByListId(0)?.find(name)
  const shown = () => ['submitBtn', 'getAwardBtn'].map(name => part(name)?.active)
  expect(view.rows.data[0]?.id).toBe('t7')
  expect(shown()).toEqual([true, false])
  tap(part('submitBtn'))
  change({ removeList: [0, 1].map(slot => ({ container: 0, slot })) })
  requests[0]?.answer(null, 0)
  expect(GameAPI.me.recycleSelfTaoZhuang.t7).toEqual(['t7', ...set.slice(0, 2)].join())
  expect(shown()).toEqual([false, true])
  expect(part('getAwardBtn')?.getComponent(Button)?.interactable).toBe(false)
  change({ addList: pieces.slice(2) })
  tap(part('submitBtn'))
  change({ removeList: [2, 3, 4, 5].map(slot => ({ container: 0, slot })) })
  requests[1]?.answer(null, 0)
  tap(part('getAwardBtn'))
  requests[2]?.answer(null, 0)
  expect(requests.map(({ id }) => id)).toEqual([ProtoId.C_221, ProtoId.C_221, ProtoId.C_219])
  expect(GameAPI.me.recycleSelfTaoZhuang.t7).toBe('')
  // a claimed suit moves down only at the next opening
  const first = () => view.rows.data[0]?.id
  expect(first()).toBe('t7')
  view.refresh(view.kind)
  expect(first()).not.toBe('t7')
})

test('only pages with offers have a tab, and the page of the right to claim twice closes when its sale ends', async () => {
  load()
  const others = offers.entries.filter(([, { type }]) => type !== Kind.ZODIAC)
  DataManager.setTable('HBRecycleCfg', others)
  values = { [ATT.attr_hongbao_double_time]: ServerTimeUtils.getSvrTimeSecond() + 3600 }
  await open(5, 'DoubleViewUI')
  expect(shownTabs()).toEqual([0, 2, 4, 5])
  expect(panel()?.curSubIndex).toBe(5)
  panel()?.closePage(5)
  expect(shownTabs()).toEqual([0, 2, 4])
  expect(panel()?.curSubIndex).toBe(0)

  // after buying the right the window opens with the first page instead
  values[ATT.attr_hongbao_double_status] = 1
  panel()?.refresh('5')
  expect(shownTabs()).toEqual([0, 2, 4])
  expect(panel()?.curSubIndex).toBe(0)

  DataManager.setTable('HBRecycleCfg', offers.entries)
  panel()?.refresh('3')
  expect(shownTabs()).toEqual([0, 2, 3, 4])
  expect(panel()?.curSubIndex).toBe(3)

  ServerTimeUtils.birthOpenServerTime -= 14 * DAY
  panel()?.refresh()
  expect(shownTabs()).toEqual([2, 3, 4])
  vi.mocked(sysOpenManager.isOpenById).mockReturnValue(false)
  panel()?.refresh()
  expect(UIManager.instance?.isOpened(PANEL_ID.HBRecyclePanel)).toBe(false)
})
