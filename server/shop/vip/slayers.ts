// The ladder of the demon slayers: steps with tasks, and a reward for finishing a step.
import { row, table } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { giveAll } from '../../base/goods/bag'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import { assign } from '../../tasks/records'
import type { Player } from '../../world/Player'
import { isOpen, needSystem } from '../../world/rules'

declare module '../../base/Role' {
  interface Role {
    /** The steps whose reward it has had. */
    slayerSteps?: string[]
  }
}

const SYSTEM = 'so_tumorenwu'

/** The tasks of the first step that isn't over. */
function begin(player: Player): void {
  if (player.isBot || !isOpen(player, SYSTEM)) return
  const next = table('TaskTulong').find(({ id }) => !player.role.slayerSteps?.includes(String(id)))
  assign(player, next?.taskIds ?? [])
}

export default feature({
  prepare: ({ role }) => ({
    vereDiTaskInfos: (role.slayerSteps ?? []).flatMap(id => {
      const step = row('TaskTulong', id)
      return step ? [{ chapter: step.type, step: step.type2 }] : []
    }),
  }),
  ready: begin,

  requests: {
    [ProtoId.C_492](player, { chapter, step }) {
      needSystem(player, SYSTEM)
      const { role } = player
      const stage = row('TaskTulong', `${chapter}_${step}`)
      if (!stage?.taskIds.every(id => role.doneTasks?.includes(id))) throw new Refusal('e_fail')
      if (role.slayerSteps?.includes(String(stage.id))) throw new Refusal('e_got')
      giveAll(player, stage.rewards)
      role.slayerSteps = [...(role.slayerSteps ?? []), String(stage.id)]
      // before the answer, on which the page turns to them
      begin(player)
      return { chapter, step }
    },
  },
})
