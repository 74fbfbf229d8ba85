import { expect, test } from 'vitest'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { open, useWindows } from '../../world/npc/panels.fixture'

useWindows()

test('NPCs can speak while a reminder is in the corner: unlike a window it doesn’t make the screen busy', async () => {
  await open(PANEL_ID.GuideRechargePopPanel)
  expect(UIManager.instance?.isBusy).toBe(false)
  await open(PANEL_ID.MapPanel)
  expect(UIManager.instance?.isBusy).toBe(true)
})
