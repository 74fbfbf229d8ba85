// Trials of the new year: each brings something, and ten times as much with the second track.

import { trialTasks } from '../../../content/events/newYear'
import { row } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../../src/config/ATT'
import { ACTIVE_STATUS } from '../../../src/config/enums'
import { TRIAL } from '../../../src/events/newyear/rules'
import { bookOf, has, note } from '../../activities/books'
import { mayJoin, needActivity, standingsOf } from '../../base/activities'
import { giveAll, needRoomFor, type Share } from '../../base/goods/bag'
import { attributeOf } from '../../base/growth/attributes'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import { assign, forgetTasks } from '../../tasks/records'
import type { Player } from '../../world/Player'

const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
const ids = trialTasks.map(({ id }) => id)
const BEGUN = 'begun'
const [FREE, PAID] = [0, 1]

const keyOf = (task: string, track: number): string => `${task}:${track}`
function statusOf(player: Player, task: string, track: number): ACTIVE_STATUS {
  if (has(player, TRIAL, keyOf(task, track))) return Active_HasGet
  const isDone = has(player, TRIAL, BEGUN) && player.role.doneTasks?.includes(task)
  const isOpen = track === FREE || attributeOf(player, ATT.newyear_lnsl_rate) > 0
  return isDone && isOpen ? Active_CanGet : Active_NotGet
}
const stateOf = (player: Player, task: string) => ({
  id: task,
  free: statusOf(player, task, FREE),
  paid: statusOf(player, task, PAID),
})
function rewardOf(task: string, track: number): Share | undefined {
  const [item, count] = row('TaskCfg', task)?.finishResultPars[track] ?? []
  return item === undefined ? undefined : [String(item), Number(count)]
}

/** Those of the last new year are done, and come again. */
function begin(player: Player): void {
  if (player.isBot || !mayJoin(player, TRIAL)) return
  if (!has(player, TRIAL, BEGUN)) {
    forgetTasks(player, ids)
    note(player, TRIAL, BEGUN)
  }
  assign(player, ids)
}

export default feature({
  attributes: {
    [ATT.newyear_lnsl_rate]({ activities }) {
      const { got = {} } = activities?.[TRIAL] ?? {}
      return Object.keys(got).some(id => id.includes('_buy_') || id.includes('buqian')) ? 1 : 0
    },
  },
  ready: begin,
  finished(player, task) {
    if (ids.includes(task)) player.send(ProtoId.S_274, { list: [stateOf(player, task)] })
  },

  pages: {
    [TRIAL]: {
      panel(player) {
        const { count, list } = standingsOf(player, TRIAL)
        const done = ids.filter(id => statusOf(player, id, FREE) !== Active_NotGet).length
        return { count: `${done},${count}`, list }
      },
    },
  },
  earned(player, activity, isOver) {
    if (activity !== TRIAL || !isOver || !bookOf(player, TRIAL).done.length) return []
    const left = ids.flatMap(task =>
      [FREE, PAID].flatMap(track => (statusOf(player, task, track) === Active_CanGet ? { task, track } : [])),
    )
    note(player, TRIAL, ...left.map(({ task, track }) => keyOf(task, track)))
    return left.flatMap(({ task, track }) => {
      const thing = rewardOf(task, track)
      return thing ? [thing] : []
    })
  },

  requests: {
    [ProtoId.C_274]: player => (mayJoin(player, TRIAL) ? { list: ids.map(id => stateOf(player, id)) } : {}),
    [ProtoId.C_271](player, { id: task, track }) {
      needActivity(player, TRIAL)
      const thing = ids.includes(task) ? rewardOf(task, track) : undefined
      if (!thing) throw new Refusal('e_param')
      const status = statusOf(player, task, track)
      if (status === Active_HasGet) throw new Refusal('e_got')
      if (status === Active_NotGet) throw new Refusal('e_notget')
      needRoomFor(player, [thing])
      note(player, TRIAL, keyOf(task, track))
      giveAll(player, [thing])
      return stateOf(player, task)
    },
  },
})
