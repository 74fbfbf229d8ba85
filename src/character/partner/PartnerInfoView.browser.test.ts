import { expect, onTestFinished, test, vi } from 'vitest'
import { SelfControl } from '../../combat/auto/SelfControl'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { notes } from '../../engine/needs'
import { prefabs } from '../../engine/page/prefabs'
import { scenes } from '../../engine/page/scenes'
import { startScene } from '../../ui/panels/scene.fixture'
import UIManager from '../../ui/panels/UIManager'
import { SelfData } from '../../world/player/SelfData'
import type PartnerInfoView from './PartnerInfoViewUI'

/** Opens the page of the partner, with a partner that the player doesn't have yet. */
async function openPage(): Promise<PartnerInfoView> {
  vi.spyOn(notes, 'write').mockReturnValue()
  GameAPI.selfData = Object.assign(new SelfData(), { level: 90 })
  const row = { name: '灵狐', hbMaigicAttrPars: [], magicAttr: [], magicAttrPars: [] }
  DataManager.setTable('HuoBanLevelCfg', [0, 1].map(lv => [String(lv), { ...row, lv }]) as never)
  await startScene()
  onTestFinished(() => {
    SelfControl.getInstance().isPartnerActivate = false
    scenes.end()
    GameAPI.selfData = null
    vi.restoreAllMocks()
  })
  const node = (await prefabs.load('partner/PartnerInfoViewUI')).make()
  UIManager.instance?.MiddleUILayer.addChild(node)
  return node.getComponent('UIBase') as PartnerInfoView
}

test('disables the button while the partner is being called', async () => {
  const { box } = await openPage()
  const buttonWhile = (isCalled: boolean) => {
    SelfControl.getInstance().isPartnerActivate = isCalled
    EventUtils.instance.emit(EventType.PARTNER_ACTIVE_STATUS_CHANGE)
    return { text: box.btn_up.text, isEnabled: box.btn_up.interactable }
  }
  expect(buttonWhile(true)).toEqual({ text: '激活中', isEnabled: false })
  expect(buttonWhile(false)).toEqual({ text: '激活', isEnabled: true })
})

test('sends each change of the fighting mode once, even before the server has answered', async () => {
  const { active, follow } = await openPage()
  const sendMsg = vi.spyOn(NetAPI, 'sendMsg').mockReturnValue()
  // no answer arrives
  vi.spyOn(NetAPI, 'afterAnswers').mockReturnValue()
  // the pressed modes, each with the number of requests so far; at first the partner follows
  for (const [mode, requests] of [
    [active, 1],
    [active, 1],
    [follow, 2],
    [follow, 2],
    [active, 3],
  ] as const) {
    mode.flip()
    expect(sendMsg).toHaveBeenCalledTimes(requests)
  }
})
