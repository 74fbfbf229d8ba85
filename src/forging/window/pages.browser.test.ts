// The pages of the forging window, as a player uses them.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { materialOf } from '../../../content/materials'
import constants from '../../../content/tables/ConstCfg'
import tempering from '../../../content/tables/EquipCuiLianCfg'
import skills from '../../../content/tables/EquipCuiLianSkillCfg'
import dominion from '../../../content/tables/EquipShenZhuangCfg'
import things from '../../../content/tables/ItemCfg'
import materials from '../../../content/tables/ItemCfg.materials'
import attributes from '../../../content/tables/ItemMACfg'
import strengths from '../../../content/tables/StrenLvCfg'
import places from '../../../content/tables/StrenPlaceCfg'
import features from '../../../content/tables/SysOpenCfg'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { receive, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import type { Node } from '../../engine/Node'
import { notes } from '../../engine/needs'
import { elementOf } from '../../engine/page/PageSkin'
import { scenes } from '../../engine/page/scenes'
import systems from '../../hud/systems/feature'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { change, item, load } from '../../items/things/bag.fixture'
import owning from '../../items/things/feature'
import { ItemIndex } from '../../items/things/ItemConst'
import { ItemManager } from '../../items/things/ItemManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { startScene, tap } from '../../ui/panels/scene.fixture'
import type { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { SelfData } from '../../world/player/SelfData'
import type ShenzhuangView from '../dominate/ShenzhuangUI'
import forging from '../levels/feature'
import type QianghuaView from '../strengthen/QianghuaUI'
import type CuilianView from '../temper/CuilianUI'
import type DuanzaoPanelUI from './DuanzaoPanelUI'

useFeatures(owning, systems, forging)

const { equip, doulihudun } = ItemIndex
const STONE = materialOf('so_qianghua')
/** The number of stones for a sure success at level 14, for the weapon and for the necklace. */
const ENOUGH_FOR_WEAPON = 26
const ENOUGH_FOR_NECKLACE = 13
/** The number for the necklace at level 15. */
const ENOUGH_AT_NEXT_LEVEL = 15
const NECKLACE = 3

const requests: { id: ProtoId; body: unknown; answer: () => void }[] = []
const levels = (weidu: ItemIndex, lvs: number[]) => [{ weidu, lvs }]
beforeEach(async () => {
  notes.write = () => {}
  requests.length = 0
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((id, body, answer) => {
    requests.push({ id, body, answer: answer as () => void })
  })
  const tables = [constants, tempering, skills, dominion, attributes, strengths, places, features]
  for (const { name, entries } of tables) DataManager.setTable(name, entries as never)
  DataManager.setTable('ItemCfg', [...things.entries, ...materials.entries])
  GameAPI.selfData = Object.assign(new SelfData(), {
    level: 150,
    money: 1_000_000,
    strenList: levels(equip, Array(10).fill(14)),
    zhuZaiList: levels(equip, Array(10).fill(0)),
    cuilianList: levels(doulihudun, [0, 12, 0, 5, 0]),
  })
  await startScene()
  SysOpenManager.instance.init()
})
afterEach(() => {
  scenes.end()
  SysOpenManager.destroyInstace()
  ItemManager.destroyInstance()
  GameAPI.selfData = null
  vi.restoreAllMocks()
})

/** Opens the window, and waits for one of its pages. */
async function open<V extends UIBase>(view: string, params?: unknown): Promise<V> {
  UIManager.instance?.showPanel(PANEL_ID.DuanzaoPanelUI, params as never)
  const panel = () => UIManager.instance?.getPanelByName<DuanzaoPanelUI>(PANEL_ID.DuanzaoPanelUI)
  const page = () => panel()?.subNode.find(view)?.getComponent('UIBase') as V | undefined
  await expect.poll(page).toBeTruthy()
  return page() as V
}

test('the chosen slot and number of stones stay when new items arrive', async () => {
  load(item(STONE, 0, { count: 30 }))
  const page = await open<QianghuaView>('QianghuaUI')
  expect(page.level).toBe(14)
  expect(page.stepper.value).toBe(ENOUGH_FOR_WEAPON)
  tap(page.equipBox.cells[NECKLACE]?.node as Node)
  expect(page.stepper.value).toBe(ENOUGH_FOR_NECKLACE)

  const chosenCount = 4
  page.stepper.value = chosenCount
  change({ addList: [item(STONE, 1, { count: 5 })] })
  EventUtils.instance.emit(EventType.ATTR_CHANGE, { [ATT.attr_money]: { newValue: 2, oldValue: 1 } })
  expect(page.selectIndex).toBe(NECKLACE)
  expect(page.stepper.value).toBe(chosenCount)
  expect(page.txtQhs.text).toBe('当前拥有强化石:35')

  tap(page.btnUp.node)
  expect(requests).toMatchObject([
    { id: ProtoId.C_556, body: { weidu: equip, buwei: NECKLACE, count: chosenCount } },
  ])
  // the attempt fails: the level and the player's number stay
  requests[0]?.answer()
  receive(ProtoId.S_556, { container: equip, slot: NECKLACE, lv: 14 })
  expect(page.level).toBe(14)
  expect(page.stepper.value).toBe(chosenCount)

  // the second one succeeds, and the next level suggests enough stones again
  tap(page.btnUp.node)
  requests[1]?.answer()
  receive(ProtoId.S_556, { container: equip, slot: NECKLACE, lv: 15 })
  expect(page.level).toBe(15)
  expect(page.stepper.value).toBe(ENOUGH_AT_NEXT_LEVEL)
  expect(page.equipBox.cells[NECKLACE]?.txt_qhLv.text).toBe('+15')
})

test('a link opens a page with a slot, the next page opens with the first one, and pages for missing gear are hidden', async () => {
  load()
  const panel = () => UIManager.instance?.getPanelByName<DuanzaoPanelUI>(PANEL_ID.DuanzaoPanelUI)
  const page = await open<ShenzhuangView>('ShenzhuangUI', { tab1: '2', tab2: '6' })
  expect(page.selectIndex).toBe(6)
  // the tables of this test have no gear for tempering and for spirit treasures (炼宝)
  const tabs = panel()?.tab.node.children ?? []
  const hiddenPages = panel()?.pages.filter((_, i) => !tabs[i]?.active)
  expect(hiddenPages?.map(({ view }) => view)).toEqual([PANEL_ID.CuilianUI, PANEL_ID.LianQiView])
  // the player chooses the first tab
  Object.assign(panel()?.tab ?? {}, { selectIndex: 0 })
  const first = await open<QianghuaView>('QianghuaUI')
  expect(first.selectIndex).toBe(0)
})

test('tempering lists the worn pieces by their slots, and chooses the wanted one or the first', async () => {
  vi.spyOn(NetAPI, 'sendMsg').mockReturnValue()
  // the page is only offered if there is gear for it
  const hat = { itemId: 'A', name: '', iconId: '', quality: 0, typeMain: doulihudun, otherIndex: doulihudun }
  DataManager.setTable('EquipCfg', [['A', hat]] as never)
  load(item('B', 3, {}, doulihudun), item('A', 1, {}, doulihudun))
  const tabOfTempering = 3
  const show = (slot: number) => open<CuilianView>('CuilianUI', { tab1: tabOfTempering, tab2: slot })
  const view = await show(3)
  expect(view.listComp.data.map(({ slot, level }) => [slot, level])).toEqual([
    [1, '12级'],
    [3, '5级'],
  ])
  expect(view.selectIndex).toBe(3)
  expect(view.txtLv.text).toBe('5')
  // nothing is worn in slot 2
  expect((await show(2)).selectIndex).toBe(1)
  expect(view.txtLv.text).toBe('12')

  // at level 12 the piece has two of its skills, for levels 5 and 10
  const colors = view.skills.map(({ txt_lv }) => elementOf(txt_lv.node).style.color)
  const [learned, second, ...notLearned] = colors
  expect(second).toBe(learned)
  expect(notLearned).not.toContain(learned)

  change({ removeList: [1, 3].map(slot => ({ container: doulihudun, slot })) })
  expect(view.boxRight.active).toBe(false)
  expect(view.selectIndex).toBe(-1)
})
