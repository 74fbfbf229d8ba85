import { expect, test, vi } from 'vitest'
import { prefabs } from '../../engine/page/prefabs'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { open, useWindows } from '../../world/npc/panels.fixture'
import type HuoDongView from './HuodongViewUI'
import { GameStatus } from './schedule'

useWindows()

test('the hall closes for a running game only if the player may open its window', async () => {
  await open(PANEL_ID.MijiPanel)
  const page = (await prefabs.load('HuodongViewUI')).make().getComponent('UIBase') as HuoDongView
  const row = { id: 'contest', npcId: ['show', PANEL_ID.BattlePanel] }
  page.curData = { row, status: GameStatus.RUNNING, startTime: -1 }
  const isOpen = (panel: PANEL_ID) => UIManager.instance?.isOpened(panel)
  const mayOpen = vi.spyOn(sysOpenManager, 'checkIsOpen').mockReturnValue(false)
  page.onClickGo()
  expect([isOpen(PANEL_ID.MijiPanel), isOpen(PANEL_ID.BattlePanel)]).toEqual([true, false])
  mayOpen.mockReturnValue(true)
  page.onClickGo()
  expect(isOpen(PANEL_ID.MijiPanel)).toBe(false)
})
