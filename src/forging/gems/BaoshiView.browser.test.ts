import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { gemId } from '../../../content/forging/gems'
import constants from '../../../content/tables/ConstCfg'
import gemRows from '../../../content/tables/EquipGemCfg'
import openings from '../../../content/tables/EquipGemOpenCfg'
import things from '../../../content/tables/ItemCfg'
import gemItems from '../../../content/tables/ItemCfg.gems'
import materials from '../../../content/tables/ItemCfg.materials'
import attributes from '../../../content/tables/ItemMACfg'
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { receive, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import type { Node } from '../../engine/Node'
import { notes } from '../../engine/needs'
import { scenes } from '../../engine/page/scenes'
import { change, item, load } from '../../items/things/bag.fixture'
import owning from '../../items/things/feature'
import { ItemManager } from '../../items/things/ItemManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { SubViews } from '../../ui/panels/SubViews'
import { startScene, tap } from '../../ui/panels/scene.fixture'
import UIManager from '../../ui/panels/UIManager'
import { SelfData } from '../../world/player/SelfData'
import levels from '../levels/feature'
import type BaoshiView from './BaoshiViewUI'
import gems from './feature'
import { holesOf, openingCost } from './gems'
import { GEAR, HOLES, LAST_HOLE, SLOTS, UNIVERSAL } from './rules'

useFeatures(owning, levels, gems)

/** The slot with which the tests open the page. */
const SLOT = 3
/** The types of gems. */
const [RUBY, EMERALD, SAPPHIRE] = [1, 2, 3]

const sent: [id: unknown, body: unknown][] = []
beforeEach(async () => {
  notes.write = () => {}
  // the tests send the answers themselves, like messages of the server
  vi.spyOn(NetAPI, 'sendMsg').mockImplementation((id, body) => void sent.push([id, body]))
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((id, body) => void sent.push([id, body]))
  sent.length = 0
  for (const { name, entries } of [constants, gemRows, openings, attributes])
    DataManager.setTable(name, entries as never)
  DataManager.setTable('ItemCfg', [...things.entries, ...gemItems.entries, ...materials.entries] as never)
  const closedHoles = () => Array.from({ length: HOLES }, () => ({ isOpen: 0, itemId: '' }))
  const slots = Array.from({ length: SLOTS }, (_, buWei) => ({ buWei, equipGemInfos: closedHoles() }))
  GameAPI.selfData = Object.assign(new SelfData(), { baoshiList: [{ weiDu: GEAR, equipGemInfos: slots }] })
  await startScene()
})
afterEach(() => {
  scenes.end()
  ItemManager.destroyInstance()
  GameAPI.selfData = null
  vi.restoreAllMocks()
})

async function open(): Promise<BaoshiView> {
  const layer = UIManager.instance?.MiddleUILayer as Node
  return new Promise(done => {
    void new SubViews().show(PANEL_ID.BaoShiView, layer, { weidu: GEAR, selectIndex: SLOT }, ({ view }) =>
      done(view as BaoshiView),
    )
  })
}
/** The server reports that a hole is open. */
const openHole = (hole: number, slot = SLOT): void => receive(ProtoId.S_574, { container: GEAR, slot, hole })

test('a hole is marked as open by the server’s message, even if another slot or no page is shown', async () => {
  load()
  const otherSlot = 5
  openHole(0, otherSlot)
  const view = await open()
  expect(holesOf(GEAR, otherSlot)[0]?.isOpen).toBe(1)
  expect(view.btnOpen.node.active).toBe(true)
  tap(view.btnOpen.node)
  expect(sent).toEqual([[ProtoId.C_574, { container: GEAR, slot: SLOT, hole: 0 }]])

  openHole(3, otherSlot)
  expect(view.holes.data.map(({ isOpen }) => isOpen)).toEqual([0, 0, 0, 0])
  expect(view.slots.selectedId).toBe(SLOT)
  openHole(0)
  expect(view.holes.data[0]?.isOpen).toBe(1)
  expect(view.btnOpen.node.active).toBe(false)
})

test('a hole that can’t be opened yet says what is missing', async () => {
  load()
  openHole(0)
  const view = await open()
  for (const [hole, text] of [
    [2, '需先解锁上一个孔位'],
    [LAST_HOLE, '宝石总等级达到9级可激活全能宝石孔位'],
  ] as const) {
    tap(view.holes.rowAt(hole))
    expect(view.txtOpen.text).toEqual(text)
    expect(view.btnOpen.node.active).toBe(false)
  }
})

test('the chosen gem stays chosen when others arrive', async () => {
  const ruby2 = gemId(RUBY, 2)
  const ruby3 = gemId(RUBY, 3)
  const emerald1 = gemId(EMERALD, 1)
  const sapphire1 = gemId(SAPPHIRE, 1)
  load(item(ruby2, 0), item(emerald1, 1))
  openHole(0)
  const view = await open()
  const listed = () => view.gems.data.map(({ gem }) => gem.id)
  expect(listed()).toEqual([emerald1, ruby2])
  tap(view.gems.rowAt(1))
  change({ addList: [item(sapphire1, 2), item(ruby3, 3)] })
  expect(listed()).toEqual([emerald1, sapphire1, ruby2, ruby3])
  tap(view.btnSet.node)
  // `index` is the gem's slot in the bag
  expect(sent).toEqual([[ProtoId.C_575, { itemId: ruby2, index: 0, weiDu: GEAR, buWei: SLOT, hole: 0 }]])
})

test("the page opens with a slot's first hole, and suggests a gem that fits until the player chooses one", async () => {
  const ruby = gemId(RUBY, 1)
  const emerald = gemId(EMERALD, 1)
  const [material = '', count = 0] = openingCost(GEAR, SLOT, 1) ?? []
  load(item(ruby, 0), item(emerald, 1), item(material, 2, { count }))
  // the first hole has a ruby, so that another one fits nowhere
  openHole(0)
  Object.assign(holesOf(GEAR, SLOT)[0] ?? {}, { itemId: ruby })
  const view = await open()
  expect(view.holes.selectedId).toBe(0)
  tap(view.holes.rowAt(1))
  expect(view.btnOpen.node.active).toBe(true)
  openHole(1)
  tap(view.btnSet.node)
  expect(sent).toEqual([[ProtoId.C_575, { itemId: emerald, index: 1, weiDu: GEAR, buWei: SLOT, hole: 1 }]])

  tap(view.gems.rowAt(0))
  view.draw()
  expect(view.gems.selected?.gem.id).toBe(ruby)
})

test('the last hole holds universal gems only', async () => {
  load(item(gemId(RUBY, 1), 0), item(gemId(UNIVERSAL, 1), 1))
  openHole(LAST_HOLE)
  const view = await open()
  tap(view.holes.rowAt(LAST_HOLE))
  expect(view.txtOpen.text).toBe('此孔位可镶嵌全能宝石')
  expect(view.btnSet.node.active).toBe(false)

  const tabOfUniversalGems = 1
  view.groups.open(tabOfUniversalGems)
  expect(view.txtOpen.text).toBe('待镶嵌：1级七彩石')
  expect(view.btnSet.node.active).toBe(true)
})

test('the window for raising a gem closes with the page that sends its request', async () => {
  load()
  const view = await open()
  const isOpen = () => UIManager.instance?.isOpened(PANEL_ID.BaoShiPopPanel)
  UIManager.instance?.showPanel(PANEL_ID.BaoShiPopPanel, { itemId: gemId(RUBY, 1) })
  await expect.poll(isOpen).toBe(true)
  view.node.destroy()
  await expect.poll(isOpen).toBe(false)
})
