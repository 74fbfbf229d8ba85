import { expect, test, vi } from 'vitest'
import { ShortcutBtnType } from '../../config/enums'
import { CmdUtils } from '../../core/CmdUtils'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { RemoteLoadManager } from '../../core/loading/RemoteLoadManager'
import { PoolManager } from '../../core/PoolManager'
import { elementOf } from '../../engine/page/PageSkin'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'

import { bus, calls, notices, open, part, pass, system, tap, useHud } from '../hud.fixture'
import { SysOpenManager } from '../systems/SysOpenManager'

useHud()

test('keys open systems on the desktop, and bubbles announce things that wait for the player', async () => {
  vi.spyOn(RemoteLoadManager.getInstance(), 'setGCTime').mockReturnValue()
  await new Promise<void>(done => PoolManager.getInstance().initPool(done))
  const started = vi.fn()
  const end = bus.once(EventType.CLIENT_INIT_OVER, started)
  const node = await open('mainui/MainUI', [
    system('so_bag', { key: 'B', rowId: 2 }),
    system('so_first', { rowId: 1 }),
    system('so_late', { openPars: [9], alwaysShow: 1, rowId: 3, key: 'L' }),
  ])
  end()
  expect(started).toHaveBeenCalledTimes(1)
  const box = part(node, 'MainCenterBottomUI/boxBtn0')
  const gray = () => box.children.map(button => elementOf(button).classList.contains('gray'))
  expect(box.children.map(({ name }) => name)).toEqual(['so_first', 'so_bag', 'so_late'])
  expect(gray()).toEqual([false, false, true])
  const press = (key: string) => bus.emit(EventType.KEY_DOWN, key.charCodeAt(0))
  for (const key of 'BLX') press(key)
  expect(calls).toEqual([['goto', 'so_bag']])
  expect(notices).toEqual(['系统暂未开启'])
  GameAPI.me.level = 9
  SysOpenManager.instance.triggerByLv(9)
  expect(gray()).toEqual([false, false, false])

  const ui = UIManager.instance as UIManager
  const row = part(node, 'noticeNode')
  const bubbles = () => row.children.filter(n => n.isValid && n.active).map(n => elementOf(n).textContent)
  const looked = vi.fn()
  ui.addTipsByShortcutBtn(ShortcutBtnType.Mail, looked)
  ui.addTipsByShortcutBtn(ShortcutBtnType.Mail, looked, { count: 3 })
  ui.addTipsByShortcutBtn(ShortcutBtnType.Team, looked, { count: 1, stays: true })
  ui.addTipsByShortcutBtn(ShortcutBtnType.HBRecycle, looked)
  ui.addTipsByShortcutBtn(ShortcutBtnType.HBRecycle, looked)
  ui.removeTipsShortcutBtn(ShortcutBtnType.Friend)
  expect(bubbles()).toEqual(['邮件3', '组队'])
  pass(0.6)
  expect(bubbles()).toHaveLength(3)
  for (const bubble of row.children.filter(n => n.active).slice(0, 2)) tap(elementOf(bubble))
  expect(looked).toHaveBeenCalledTimes(2)
  expect(bubbles()).toEqual(['组队', ''])
})

test('if two windows are loading, the one whose key was pressed last opens', async () => {
  await new Promise<void>(done => PoolManager.getInstance().initPool(done))
  const keys = { B: PANEL_ID.BagPanel, C: PANEL_ID.RolePanel }
  await open(
    'mainui/MainUI',
    Object.entries(keys).map(([key, panel]) => system(panel, { key, cmd: ['show', panel] })),
  )
  const ui = UIManager.instance as UIManager
  vi.mocked(CmdUtils.doCmd).mockImplementation(list => ui.showPanel(String(list?.[1])))
  for (const key of 'BC') bus.emit(EventType.KEY_DOWN, key.charCodeAt(0))
  expect(Object.values(keys).map(panel => ui.isOpened(panel))).toEqual([false, true])
  ui.closePanel(keys.C)
})
