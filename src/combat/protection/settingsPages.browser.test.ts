import { beforeEach, expect, test, vi } from 'vitest'
import { ITEM } from '../../../content/items/ids'
import { DataManager } from '../../config/DataManager'
import { UserConst, userDefaults } from '../../config/UserConst'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { prefabs } from '../../engine/page/prefabs'
import { vipManager } from '../../needs/vipManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import { find, inMainScene, pass, seen } from '../../ui/notices/notices.fixture'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { SelfData } from '../../world/player/SelfData'

inMainScene()

/** Categories of drops. */
const [MONEY, POTIONS] = [101, 102]

beforeEach(async () => {
  GameAPI.selfData = new SelfData()
  // `inMainScene` replaces the settings, but these tests need the real ones
  vi.mocked(UserConfigManager.getConfigVal).mockRestore()
  UserConfigManager.userConfig = new Map(Object.entries(userDefaults))
  UserConfigManager.runtimeConfig.clear()
  DataManager.setTable('ConstCfg', [['hpItem0', { id: 'hpItem0', value: ITEM.healingPotion }]])
  DataManager.setTable('PickupCfg', [
    [`${MONEY}`, { classify: MONEY, name: '货币' }],
    [`${POTIONS}`, { classify: POTIONS, name: '药品' }],
  ])
  const potion = (itemId: string, name: string) =>
    [itemId, { itemId, name, classify: POTIONS } as never] as const
  DataManager.setTable('ItemCfg', [potion(ITEM.healingPotion, '回春丹'), potion(ITEM.manaPotion, '聚灵散')])
  for (const page of ['SettingsPanelUI', 'ProtectionViewUI', 'PickupViewUI', 'PickupDetailsSettingsPanelUI'])
    await prefabs.load(`settings/${page}`)
})

const [PROTECTION_TAB, DROPS_TAB] = [1, 3]
const open = (tab: number) => {
  UIManager.instance?.showPanel(PANEL_ID.SettingsPanel, tab)
  pass(0.02)
}
const part = (selector: string) => find(selector)[0] as HTMLElement
const value = (key: string) => UserConfigManager.userConfig.get(key)
const isOn = (el: Element | undefined) => el?.classList.contains('on')

test('thresholds are saved exactly, and shown rounded', () => {
  open(PROTECTION_TAB)
  expect(seen('.ProtectionViewUI .switch')).toEqual([
    '角色生命低于10%，自动使用回城石',
    '角色生命低于30%，自动使用随机传送石',
    '角色生命低于60%，自动使用瞬回药',
    '角色魔法低于60%，自动使用瞬回药',
    '药品用完自动购买',
  ])
  const bar = part('.ProtectionViewUI [data-node="hpDrug"] input') as HTMLInputElement
  bar.value = '37.512345'
  bar.dispatchEvent(new Event('input'))
  expect(value(UserConst.useHpDrugVPT)).toBe(37.512345)
  expect(seen('.ProtectionViewUI [data-node="hpDrug"]')).toEqual(['角色生命低于37.51%，自动使用瞬回药'])
  part('.ProtectionViewUI [data-node="huicheng"] .switch').click()
  expect(value(UserConst.autoUseBack)).toBe(0)
})

test('the warning near death does not block touches on what is below it', async () => {
  await prefabs.load('map/DangerPanelUI')
  const { innerWidth, innerHeight } = window
  const middle = () => document.elementFromPoint(innerWidth / 2, innerHeight / 2)
  const before = middle()
  UIManager.instance?.showPanel(PANEL_ID.DangerPanel)
  pass(0.02)
  expect([find('.DangerPanelUI').length, middle()]).toEqual([1, before])
})

test('each potion can be switched off', () => {
  open(PROTECTION_TAB)
  const key = `autoDrug${ITEM.healingPotion}`
  expect(value(key)).toBe(1)
  part('.ProtectionViewUI [data-node="drugs"] .check').click()
  expect(value(key)).toBe(0)
})

test('hunting on the whole map can only be chosen with the VIP right', () => {
  const showText = vi.spyOn(MsgManager, 'showErrorText').mockReturnValue()
  vi.spyOn(vipManager, 'getPermissionWithMinLv').mockReturnValue('VIP3')
  // the choice is only shown if there is a VIP window, where players can get the right
  const { has } = prefabs
  vi.spyOn(prefabs, 'has').mockImplementation(path => path.endsWith('VipPanelUI') || has.call(prefabs, path))
  open(PROTECTION_TAB)
  const [near, all] = find('.ProtectionViewUI [data-node="choices"] .check')
  expect([all?.textContent, isOn(near), isOn(all)]).toEqual(['全图挂机（VIP3解锁）', false, false])
  ;(all as HTMLElement).click()
  expect(showText.mock.calls).toEqual([['开通VIP3可激活全图挂机']])
  expect(isOn(near)).toBe(true)
  const nearby = 1
  expect(value(UserConst.autoGameScope)).toBe(nearby)
})

test('switching off a category switches off all its items, and switching on one item leaves the others off', () => {
  open(DROPS_TAB)
  expect(seen('.PickupViewUI b')).toEqual(['货币', '药品'])
  const potions = find('.PickupViewUI .card')[1]
  // the first switch shows such drops, the second one lets the player pick them up
  const [, takesPotions] = potions?.querySelectorAll<HTMLElement>('.switch') ?? []
  takesPotions?.click()
  /** 1 if a category or an item is picked up. */
  const isTaken = (id: string | number) => UserConfigManager.getRuntimeConfig(`canpickup_${id}`, 1)
  expect([POTIONS, ITEM.healingPotion, ITEM.manaPotion].map(isTaken)).toEqual([0, 0, 0])
  expect(isTaken(MONEY)).toBe(1)

  potions?.querySelector<HTMLElement>('.btn')?.click()
  pass(0.02)
  const line = find('.PickupDetailsSettingsPanelUI .card').find(el => el.textContent?.startsWith('回春丹'))
  line?.querySelectorAll<HTMLElement>('.switch')[1]?.click()
  expect([POTIONS, ITEM.healingPotion, ITEM.manaPotion].map(isTaken)).toEqual([1, 1, 0])
  expect(isOn(takesPotions)).toBe(true)
})
