import { expect, test } from 'vitest'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { open, useWindows } from '../../world/npc/panels.fixture'

useWindows()

test('an offer in the corner does not count as an open window, which would keep NPCs from speaking', async () => {
  await open(PANEL_ID.GuideRechargePopPanel)
  expect(UIManager.instance?.isBusy).toBe(false)
  await open(PANEL_ID.MapPanel)
  expect(UIManager.instance?.isBusy).toBe(true)
})
