// The trials of the new year (新春试炼): each gives a free reward, and ten times as much to players who have bought the
// second track.

import { trialTasks } from '../../../content/events/newYear'
import { findRow } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../../src/config/ATT'
import { ACTIVE_STATUS } from '../../../src/config/enums'
import { TRIAL } from '../../../src/events/newyear/rules'
import { isDone, markDone, recordsOf } from '../../activities/records'
import { mayJoin, needActivity, rewardStates } from '../../base/activities'
import { giveAll, needRoomFor, type Share } from '../../base/goods/bag'
import { attributeOf } from '../../base/growth/attributes'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import { assignTasks, forgetTasks } from '../../tasks/records'
import type { Player } from '../../world/Player'

const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
const taskIds = trialTasks.map(({ id }) => id)
/** The key in the player's records for "the tasks of this year have been started". */
const BEGUN = 'begun'
/** The two tracks of rewards. */
const [FREE, PAID] = [0, 1]

const keyOf = (task: string, track: number): string => `${task}:${track}`
function statusOf(player: Player, task: string, track: number): ACTIVE_STATUS {
  if (isDone(player, TRIAL, keyOf(task, track))) return Active_HasGet
  const isFinished = isDone(player, TRIAL, BEGUN) && player.role.doneTasks?.includes(task)
  const isTrackOpen = track === FREE || attributeOf(player, ATT.newyear_lnsl_rate) > 0
  return isFinished && isTrackOpen ? Active_CanGet : Active_NotGet
}
const stateOf = (player: Player, task: string) => ({
  id: task,
  free: statusOf(player, task, FREE),
  paid: statusOf(player, task, PAID),
})
function rewardOf(task: string, track: number): Share | undefined {
  const [item, count] = findRow('TaskCfg', task)?.finishResultPars[track] ?? []
  return item === undefined ? undefined : [String(item), Number(count)]
}

/** Starts the tasks. Those of the last new year are deleted first, so that they can be done again. */
function startTasks(player: Player): void {
  if (player.isBot || !mayJoin(player, TRIAL)) return
  if (!isDone(player, TRIAL, BEGUN)) {
    forgetTasks(player, taskIds)
    markDone(player, TRIAL, BEGUN)
  }
  assignTasks(player, taskIds)
}

export default feature({
  attributes: {
    [ATT.newyear_lnsl_rate]({ activities }) {
      const { got = {} } = activities?.[TRIAL] ?? {}
      // buying the second track or making up for a missed day opens it
      return Object.keys(got).some(id => id.includes('_buy_') || id.includes('buqian')) ? 1 : 0
    },
  },
  ready: startTasks,
  finishedTask(player, task) {
    if (taskIds.includes(task)) player.send(ProtoId.S_274, { list: [stateOf(player, task)] })
  },

  pages: {
    [TRIAL]: {
      panel(player) {
        const { count, list } = rewardStates(player, TRIAL)
        const done = taskIds.filter(id => statusOf(player, id, FREE) !== Active_NotGet).length
        return { count: `${done},${count}`, list }
      },
    },
  },
  earned(player, activity, isOver) {
    if (activity !== TRIAL || !isOver || !recordsOf(player, TRIAL).done.length) return []
    const unclaimed = taskIds.flatMap(task =>
      [FREE, PAID].flatMap(track => (statusOf(player, task, track) === Active_CanGet ? { task, track } : [])),
    )
    markDone(player, TRIAL, ...unclaimed.map(({ task, track }) => keyOf(task, track)))
    return unclaimed.flatMap(({ task, track }) => {
      const thing = rewardOf(task, track)
      return thing ? [thing] : []
    })
  },

  requests: {
    /** Asks for the state of all trials. */
    [ProtoId.C_274]: player =>
      mayJoin(player, TRIAL) ? { list: taskIds.map(id => stateOf(player, id)) } : {},
    /** Claims a reward of a trial. */
    [ProtoId.C_271](player, { id: task, track }) {
      needActivity(player, TRIAL)
      const thing = taskIds.includes(task) ? rewardOf(task, track) : undefined
      if (!thing) throw new Refusal('e_param')
      const status = statusOf(player, task, track)
      if (status === Active_HasGet) throw new Refusal('e_got')
      if (status === Active_NotGet) throw new Refusal('e_notget')
      needRoomFor(player, [thing])
      markDone(player, TRIAL, keyOf(task, track))
      giveAll(player, [thing])
      return stateOf(player, task)
    },
  },
})
