import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { popManager } from '../needs/popManager'
import { uiManager } from '../needs/uiManager'
import { vipManager } from '../needs/vipManager'
import type { SelfData } from '../world/player/SelfData'
import { CmdUtils } from './CmdUtils'
import { useFeatures } from './features.fixture'
import { GameAPI } from './GameAPI'

/** The commands that were run. */
let log: unknown[] = []
useFeatures({ commands: { open: list => log.push(list), enter: list => log.push(list) } })

beforeEach(() => {
  log = []
  vi.spyOn(console, 'error').mockImplementation(() => {})
})
afterEach(() => {
  GameAPI.selfData = null
  vi.restoreAllMocks()
})

test('runs a command by its name, in all forms in which it can be stored', () => {
  CmdUtils.doCmd(['open', 'BagPanel', 1])
  CmdUtils.clickText('enter,m3')
  CmdUtils.clickText('enter|m4', '|')
  CmdUtils.doCmdOption({ cmd: 'open', pars: 'BagPanel', parsEx: 'tab=1' })
  CmdUtils.doCmdOption(['enter', 'm5'] as never)
  CmdUtils.openDlg('MailPanel')
  expect(log).toEqual([
    ['open', 'BagPanel', 1],
    ['enter', 'm3'],
    ['enter', 'm4'],
    ['open', 'BagPanel', 'tab=1'],
    ['enter', 'm5'],
    ['open', 'MailPanel'],
  ])
})

test('ignores unknown and empty commands', () => {
  for (const list of [['Open', 'BagPanel'], ['toString'], [], null]) CmdUtils.doCmd(list)
  CmdUtils.doCmdOption(null)
  expect(log).toEqual([])
})

test('opens recycling for players who have paid, and offers a membership to others', () => {
  GameAPI.selfData = {} as SelfData
  const ask = vi.spyOn(popManager, 'openPop').mockReturnValue()
  const show = vi.spyOn(uiManager, 'showPanel').mockReturnValue()
  vi.spyOn(vipManager, 'getPermissionWithMinLv').mockReturnValue('VIP2')
  CmdUtils.openRecycleDlg()
  expect(ask.mock.calls[0]?.[0]).toContain('开通<color=#64ea1a>VIP2</color>')
  GameAPI.selfData = { rechargeRmb: 1 } as SelfData
  CmdUtils.openRecycleDlg()
  expect(show.mock.calls).toEqual([['RecyleView']])
})
