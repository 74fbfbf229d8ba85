// The tasks of the demon slayers (屠魔任务): a ladder of steps, each with several tasks and a reward.
import { findRow, table } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { giveAll } from '../../base/goods/bag'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import { assignTasks } from '../../tasks/records'
import type { Player } from '../../world/Player'
import { isOpen, needSystem } from '../../world/rules'

declare module '../../base/Role' {
  interface Role {
    /** The steps whose reward the character has claimed. */
    slayerSteps?: string[]
  }
}

const SYSTEM = 'so_tumorenwu'

/** Begins the tasks of the first step whose reward wasn't claimed yet. */
function beginStep(player: Player): void {
  if (player.isBot || !isOpen(player, SYSTEM)) return
  const next = table('TaskTulong').find(({ id }) => !player.role.slayerSteps?.includes(String(id)))
  assignTasks(player, next?.taskIds ?? [])
}

export default feature({
  prepare: ({ role }) => ({
    vereDiTaskInfos: (role.slayerSteps ?? []).flatMap(id => {
      const step = findRow('TaskTulong', id)
      return step ? [{ chapter: step.type, step: step.type2 }] : []
    }),
  }),
  ready: beginStep,

  requests: {
    [ProtoId.C_492](player, { chapter, step }) {
      needSystem(player, SYSTEM)
      const { role } = player
      const stage = findRow('TaskTulong', `${chapter}_${step}`)
      if (!stage?.taskIds.every(id => role.doneTasks?.includes(id))) throw new Refusal('e_fail')
      if (role.slayerSteps?.includes(String(stage.id))) throw new Refusal('e_got')
      giveAll(player, stage.rewards)
      role.slayerSteps = [...(role.slayerSteps ?? []), String(stage.id)]
      // the new tasks must arrive before the answer, since the page then shows them
      beginStep(player)
      return { chapter, step }
    },
  },
})
