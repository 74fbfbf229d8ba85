import { expect, test } from 'vitest'
import { elementOf } from '../../engine/page/PageSkin'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { open, setTable, useWindows } from '../../world/npc/panels.fixture'
import type SuperZhanLingPanel from './SuperZhanLingPanelUI'

useWindows()

/** The index of the tab with the tasks. */
const TASKS = 1

test('a task that only needs another login has no button', async () => {
  setTable('TaskCfg', [
    { id: 'hunt', docmd: ['hunt'] },
    { id: 'visits', docmd: [] },
  ])
  const tasks = ['hunt', 'visits'].map((task, id) => ({ id, taskType: 1, taskId: [task], exp: 60 }))
  setTable('ZhanLingTaskCfg', tasks)
  const panel = await open<SuperZhanLingPanel>(PANEL_ID.SuperZLPanel)
  panel.tab.open(TASKS)
  const buttons = () =>
    [...elementOf(panel.subNode).querySelectorAll('.card .btn')].map(button => button.checkVisibility())
  await expect.poll(buttons).toEqual([true, false])
})
