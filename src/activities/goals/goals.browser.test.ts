import { expect, test } from 'vitest'
import { ITEM } from '../../../content/items/ids'
import { GameAPI } from '../../core/GameAPI'
import { elementOf } from '../../engine/page/PageSkin'
import { TASK_TYPE } from '../../tasks/records/taskConst'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { open, setTable, useWindows } from '../../world/npc/panels.fixture'
import { onSevenDays } from '../checks/sevenDays'
import type SevenDayBeGodPanel from './SevenDayBeGodPanelUI'

useWindows()

test('after the seven days there are no more buttons for claims', async () => {
  const prize = [ITEM.insightPill, 1] as const
  setTable(
    'SevenDayBeGodCfg',
    [1, 2, 3].map(id => ({
      id,
      taskType: TASK_TYPE.TASK_SEVENDAYGOD1,
      taskId: [`t${id}`],
      itemCommon: prize,
    })) as never,
  )
  setTable('SevenDayBeGodListCfg', [
    { id: 1, taskType: TASK_TYPE.TASK_SEVENDAYGOD1, tssknum: 1, itemCommon: prize },
  ] as never)
  for (const task of ['t1', 't2']) GameAPI.me.finishTaskList.set(task, true)
  const panel = await open<SevenDayBeGodPanel>(PANEL_ID.SevenDayBeGodPanel)
  /** The buttons of the visible goals and the prize, and the texts in their place. */
  const buttonTexts = () =>
    [...elementOf(panel.node).querySelectorAll('.btn, .stamp')]
      .filter(el => el.checkVisibility())
      .map(el => el.textContent)
  /** Receives a state with the ms until the end. The reward of the first goal is claimed. */
  const receiveState = (time: number) =>
    onSevenDays({
      firstGoals: [{ id: 1, isClaimed: 1 }],
      secondGoals: [],
      firstPrizes: [],
      secondPrizes: [],
      time,
    } as never)
  receiveState(60_000)
  // the prize for one goal, and then the three goals: claimed, reached and open
  expect(buttonTexts()).toEqual(['领取', '已领取', '领取', '前往'])
  // only the goals have texts
  receiveState(0)
  expect(buttonTexts()).toEqual(['已领取', '已结束', '已结束'])
})

test('a goal with two tasks shows the progress of the one that is still open', async () => {
  const goal = { id: 1, taskType: TASK_TYPE.TASK_SEVENDAYGOD1, taskId: ['t1', 't2'], itemCommon: ['', 0] }
  setTable('SevenDayBeGodCfg', [goal] as never)
  setTable('SevenDayBeGodListCfg', [])
  setTable('TaskCfg', [
    { id: 't1', finishConditionPars: [5] },
    { id: 't2', finishConditionPars: [9] },
  ] as never)
  GameAPI.me.finishTaskList.set('t1', true)
  const panel = await open<SevenDayBeGodPanel>(PANEL_ID.SevenDayBeGodPanel)
  onSevenDays({ firstGoals: [], secondGoals: [], firstPrizes: [], secondPrizes: [], time: 60_000 } as never)
  expect(elementOf(panel.goals.node).textContent).toContain('进度：0/9')
})
