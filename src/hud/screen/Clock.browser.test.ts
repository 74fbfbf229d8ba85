import { expect, test, vi } from 'vitest'
import { GameAPI } from '../../core/GameAPI'
import { PfManger } from '../../platform/channel/PfManger'
import UIManager from '../../ui/panels/UIManager'
import { element, open, tap, useHud } from '../hud.fixture'

useHud()

test.each<[who: string, gm: number, isTestRoot: boolean, isDebugPlat: boolean, windows: string[]]>([
  ['a player', 0, false, false, []],
  ['a game master', 1, false, false, ['GmPanel']],
  ['a game master of the level without a console', 7, false, false, []],
  ["everybody whose files come from the developers' server", 0, true, false, ['GmPanel']],
  ['a player of a debug edition', 0, false, true, []],
  ['a game master of a debug edition', 1, false, true, ['GmPanel', 'TestDestroyPanel']],
])('the clock opens the right tools for %s', async (_, gm, isTestRoot, isDebugPlat, tools) => {
  GameAPI.me.gm = gm
  vi.spyOn(PfManger, 'isTestRoot', 'get').mockReturnValue(isTestRoot)
  vi.spyOn(PfManger, 'isDebugPlat', 'get').mockReturnValue(isDebugPlat)
  const show = vi.spyOn(UIManager.prototype, 'showOrHidePanel').mockImplementation(() => {})
  const node = await open('mainui/Clock')
  for (const name of ['txt_time', 'txt_ping']) tap(element(node, name))
  expect(show.mock.calls.map(([panel]) => panel)).toEqual(tools)
})
