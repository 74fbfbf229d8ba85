import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { UserConst } from '../../config/UserConst'
import { useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import { DUST } from '../../cultivation/spirits/groups'
import { notes } from '../../engine/needs'
import { scenes } from '../../engine/page/scenes'
import { change, item } from '../../items/things/bag.fixture'
import owning from '../../items/things/feature'
import { ItemIndex } from '../../items/things/ItemConst'
import { ItemManager } from '../../items/things/ItemManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { startScene, tap } from '../../ui/panels/scene.fixture'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import { message } from '../../world/figures/messages.fixture'
import { SelfData } from '../../world/player/SelfData'
import type QiLingRecycleView from './QiLingRecyclePanelUI'

useFeatures(owning)

const { qiling: WORN, qilingBag: BAG } = ItemIndex
/** A row of `EquipCfg` for a spirit. */
const makeSpirit = (id: string, { quality, slot }: { quality: number; slot: number }) =>
  [id, { itemId: id, name: id, quality, putSpace: slot, typeMain: WORN }] as const
const PURPLE = 3
/** The dust that each spirit gives. */
const GAIN = 10
const requests: { id: ProtoId; body: unknown }[] = []

beforeEach(async () => {
  notes.write = () => {}
  requests.length = 0
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((id, body) => void requests.push({ id, body }))
  DataManager.setTable('ConstCfg', [['qiLingBagMax', { id: 'qiLingBagMax', value: 30 }]])
  DataManager.setTable('ItemCfg', [[DUST, { itemId: DUST, name: '灵尘' }]] as never)
  const rows = [
    makeSpirit('QL_white', { quality: 0, slot: 0 }),
    makeSpirit('QL_purple', { quality: PURPLE, slot: 0 }),
    makeSpirit('QL_unrecyclable', { quality: 0, slot: 0 }),
    // in the tests nothing is worn in the last slot
    makeSpirit('QL_last', { quality: 1, slot: 12 }),
    // there is no such slot
    makeSpirit('QL_slotless', { quality: PURPLE, slot: 20 }),
  ]
  DataManager.setTable('EquipCfg', rows as never)
  const columnsOf = (id: string) => (id === 'QL_unrecyclable' ? {} : { recycleItem: [[DUST, GAIN]] })
  DataManager.setTable('QiLingLvUpCfg', rows.map(([id]) => [`${id}_1`, columnsOf(id)]) as never)
  GameAPI.selfData = Object.assign(new SelfData(), { level: 180 })
  await startScene()
})
afterEach(() => {
  scenes.end()
  ItemManager.destroyInstance()
  TimeManager.destroyInstance()
  UserConfigManager.userConfig.delete(UserConst.QLRecycleQuality)
  GameAPI.selfData = null
  vi.restoreAllMocks()
})

test('the filter chooses spirits that are no better than the worn ones, and the player’s own ticks stay', async () => {
  const spirits = ['QL_unrecyclable', 'QL_white', 'QL_purple', 'QL_last', 'QL_slotless']
  ItemManager.getInstance().initItemInfo(
    message('InitPackageItemsResponse', {
      packageItems: [
        { type: BAG, addList: spirits.map((id, slot) => item(id, slot, {}, BAG)) },
        // purple spirits are worn in all slots of the first kind
        { type: WORN, addList: [0, 1, 2].map(slot => item('QL_purple', slot, {}, WORN)) },
      ],
    }),
  )
  UIManager.instance?.showPanel(PANEL_ID.QiLingRecyclePanel)
  const find = () => UIManager.instance?.getPanelByName<QiLingRecycleView>(PANEL_ID.QiLingRecyclePanel)
  await expect.poll(find).toBeTruthy()
  const view = find() as QiLingRecycleView
  const selected = () =>
    view.bag_list.data.flatMap(spirit => (spirit && view.isSelected(spirit) ? spirit.id : []))
  expect(view.bag_list.data).toHaveLength(4)
  expect(selected()).toEqual(['QL_white'])

  // QL_last is kept for its empty slot, and QL_slotless goes by its quality alone
  view.fiflt_list.selectedId = PURPLE
  expect(selected()).toEqual(['QL_white', 'QL_purple', 'QL_slotless'])
  expect(UserConfigManager.getConfigVal(UserConst.QLRecycleQuality, 0)).toBe(PURPLE)

  // the player unticks QL_purple and ticks QL_last
  for (const row of [1, 2]) tap(view.bag_list.getItemByListId(row))
  change({ addList: [item('QL_white', 5, {}, BAG)] })
  expect(selected()).toEqual(['QL_white', 'QL_last', 'QL_slotless', 'QL_white'])
  expect(view.get_recycle.text).toBe(String(4 * GAIN))

  // he would miss QL_last, so that he is asked first
  const ask = vi.spyOn(PopManager, 'openPop').mockReturnValue()
  tap(view.btn_recycle.node)
  expect(requests).toEqual([])
  ask.mock.lastCall?.[1]()
  const list = [1, 3, 4, 5].map(slot => ({
    slot,
    realId: ItemManager.getItemInfo(slot, BAG)?.realId,
  }))
  expect(requests).toEqual([{ id: ProtoId.C_346, body: { list } }])
})
