import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import gear from '../../content/tables/EquipCfg'
import forms from '../../content/tables/EquipCfg.forms'
import slotHints from '../../content/tables/EquipTipsCfg.forms'
import effects from '../../content/tables/FakeSkillCfg.wings'
import names from '../../content/tables/ItemMACfg'
import sheets from '../../content/tables/ItemMACfg.sheets'
import wings from '../../content/tables/WingCfg'
import bonds from '../../content/tables/WingFettersCfg'
import bondSkills from '../../content/tables/WingFettersSkillCfg'
import looks from '../../content/tables/WingResCfg'
import skins from '../../content/tables/WingSkinCfg'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../config/ATT'
import { DataManager } from '../config/DataManager'
import { ConfigAPI } from '../core/ConfigAPI'
import { receive, useFeatures } from '../core/features.fixture'
import { GameAPI } from '../core/GameAPI'
import { NetAPI } from '../core/net/NetAPI'
import { TimeManager } from '../core/TimeManager'
import { loop } from '../engine/loop'
import { emptySlots, fillNow, notes } from '../engine/needs'
import { scenes } from '../engine/page/scenes'
import { SysOpenManager } from '../hud/systems/SysOpenManager'
import { change, item, load } from '../items/things/bag.fixture'
import owning from '../items/things/feature'
import { ItemIndex } from '../items/things/ItemConst'
import { ItemManager } from '../items/things/ItemManager'
import { sysOpenManager } from '../needs/sysOpenManager'
import { PANEL_ID } from '../ui/panels/PANEL_ID'
import { startScene } from '../ui/panels/scene.fixture'
import UIManager from '../ui/panels/UIManager'
import { SelfData } from '../world/player/SelfData'
import wearing from './wings/feature'
import { LookKind } from './wings/tracks'

useFeatures(owning, wearing)

const sent: [id: unknown, body: unknown][] = []
beforeEach(async () => {
  notes.write = () => {}
  for (const kind of ['log', 'info', 'error'] as const) vi.spyOn(console, kind).mockImplementation(() => {})
  vi.spyOn(NetAPI, 'sendMsg').mockImplementation((id, body) => void sent.push([id, body]))
  sent.length = 0
  for (const { name, entries } of [gear, effects, wings, bonds, bondSkills, looks, skins])
    DataManager.setTable(name, entries as never)
  DataManager.setTable('ItemMACfg', [...names.entries, ...sheets.entries] as never)
  GameAPI.selfData = Object.assign(new SelfData(), { level: 90, realName: '云中君' })
  // all systems are open, for earlier rooms that ask through the slot and for later ones
  fillNow(sysOpenManager, { isOpenById: () => true })
  vi.spyOn(SysOpenManager.instance, 'isOpenById').mockReturnValue(true)
  await startScene()
})
afterEach(() => {
  scenes.end()
  emptySlots()
  ItemManager.destroyInstance()
  TimeManager.destroyInstance()
  GameAPI.selfData = null
  vi.restoreAllMocks()
})

const all = (css: string) => [...document.querySelectorAll<HTMLElement>(css)].filter(el => el.offsetParent)
const textOf = (css: string) => all(css).map(el => el.textContent)
const tap = (text: string) =>
  all('button')
    .find(el => el.textContent.trim() === text)
    ?.click()

test("shows the player's own gear and attributes, and only the gear of others", async () => {
  load(item('E100', 0, { realId: 'own' }, ItemIndex.equip))
  GameAPI.setPlayerValue(ATT.minPAttack, 83)
  GameAPI.setPlayerValue(ATT.maxPAttack, 113)
  GameAPI.setPlayerValue(ATT.attr_HpAdd, 0.125)
  UIManager.instance?.showPanel(PANEL_ID.RolePanel)
  // ten slots, without those for gear that this game doesn't have
  await expect.poll(() => all('.GearBoard .BagCell').length).toBe(10)
  expect(textOf('.RolePanelUI .tab')).toEqual(['装备', '属性', '状态'])
  tap('属性')
  await expect.poll(() => textOf('.sheet .fact').join()).toContain('83-113')
  await expect.poll(() => textOf('.sheet .fact').join()).toContain('生命加成：13%')

  const eyePlayer = { name: '陌生人', vocation: 0, sex: 1 }
  const addList = [item('E100', 0, { realId: 'his' }, ItemIndex.equip)]
  UIManager.instance?.showPanel(PANEL_ID.RolePanel, { player: { eyePlayer, addList }, tab: 0 })
  await expect.poll(() => textOf('.RolePanelUI .title')).toEqual(['陌生人'])
  expect(textOf('.RolePanelUI .tab')).toEqual(['装备'])
})

test('names the gear for an empty slot when it is tapped on a phone', async () => {
  onTestFinished(() => {
    ConfigAPI.isMobile = false
  })
  ConfigAPI.isMobile = true
  DataManager.setTable('EquipCfg', [...gear.entries, ...forms.entries] as never)
  DataManager.setTable('EquipTipsCfg', slotHints.entries as never)
  UIManager.instance?.showPanel(PANEL_ID.RolePanel)
  // the slots for the mystic blade (玄兵), the dragon soul and the jade seal
  await expect.poll(() => all('.GearBoard .below .ItemCell').length).toBe(3)
  all('.GearBoard .below .ItemCell')[0]?.click()
  // the tip waits for a possible second tap
  loop.step(0.3)
  await expect.poll(() => textOf('.NormalTipsUI').join()).toContain('玄兵')
})

test('shows the spirit treasures on the pages of wings and fabao, and takes one off by a double tap', async () => {
  // the slots 0 to 3 for treasures (灵宝) belong to the wings, 4 to 7 to the fabao, and 8 to 11 to the footprints
  const worn = [0, 3, 4, 8].map(slot => item('E100', slot, { realId: `t${slot}` }, ItemIndex.lingbao))
  load(...worn)
  UIManager.instance?.showPanel(PANEL_ID.FabaoPanel)
  await expect.poll(() => all('.LingBaoBox .BagCell').length).toBe(1)
  UIManager.instance?.showPanel(PANEL_ID.WingPanel)
  await expect.poll(() => all('.WingPanelUI .LingBaoBox .BagCell').length).toBe(2)
  const [first] = all('.WingPanelUI .LingBaoBox .ItemCell')
  first?.click()
  first?.click()
  loop.step(0.3)
  expect(sent.at(-1)).toEqual([ProtoId.C_552, { container: ItemIndex.lingbao, slot: 0, realId: 't0' }])
  change({ removeList: [{ container: ItemIndex.lingbao, slot: 0 }] })
  expect(all('.WingPanelUI .LingBaoBox .BagCell').length).toBe(1)
})

test('raises the wings, and previews the look of the next tier', async () => {
  UIManager.instance?.showPanel(PANEL_ID.WingPanel)
  await expect.poll(() => textOf('.GrowthBox .btn.large')).toEqual(['激活'])
  tap('激活')
  expect(sent.at(-1)).toEqual([ProtoId.C_701, { tier: 1 }])
  // the eleventh star is the first one of the second tier, whose look is 凤翎; that of the third is 霜晶
  receive(ProtoId.S_701, { tier: 2, star: 11 })
  receive(ProtoId.S_702, { kind: LookKind.TIER, look: 2 })
  await expect.poll(() => textOf('.GrowthBox .btn.large')).toEqual(['升级'])
  expect(textOf('.LookStage .name')).toEqual(['凤翎'])
  expect(all('.LookStage .check.on').length).toBe(1)
  // the next tier can be viewed, but not worn
  all('[data-node=btn_right]')[0]?.click()
  expect(textOf('.LookStage .name')).toEqual(['霜晶'])
  expect(all('.LookStage .check').length).toBe(0)
})

test('unlocks a member of a bond between wings', async () => {
  receive(ProtoId.S_701, { tier: 2, star: 11 })
  UIManager.instance?.showPanel(PANEL_ID.WingPanel)
  await expect.poll(() => textOf('.WingPanelUI .tab')).toContain('羁绊')
  tap('羁绊')
  await expect.poll(() => textOf('.bonds .skill').length).toBe(2)
  // the second of the three members
  all('[data-node=wingitem2]')[0]?.click()
  tap('激活')
  expect(sent.at(-1)).toEqual([ProtoId.C_705, { bond: 0, member: 1 }])
  receive(ProtoId.S_705, { bond: 0, member: 1, lv: 0 })
  await expect.poll(() => textOf('[data-node=wingitem2]').join()).toContain('0星')
})
