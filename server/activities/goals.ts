// The goals of a server's first seven days: what is done ends by itself, and its reward waits here.
import { row, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ACTIVE_IDS } from '../../src/config/enums'
import { TASK_TYPE } from '../../src/tasks/records/taskConst'
import { mayJoin, needActivity } from '../base/activities'
import { giveAll, needRoomFor, type Share } from '../base/goods/bag'
import { Refusal } from '../base/Refusal'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import { assign } from '../tasks/records'
import type { Player } from '../world/Player'

declare module '../base/Role' {
  interface Role {
    /** The rewards that it has had: of goals, and for the number of goals done. */
    sevenDays?: Record<Kind, readonly number[]>
  }
}
type Kind = 'goals' | 'prizes'

const id = ACTIVE_IDS.Activity_qrfs
const goals = table('SevenDayBeGodCfg')
const prizes = table('SevenDayBeGodListCfg')
const tasks = goals.flatMap(({ taskId = [] }) => taskId)
const kinds: Record<number, Kind> = { 1: 'goals', 2: 'prizes' }
const CLAIMED = 1

const claimed = ({ role }: Player): Record<Kind, readonly number[]> =>
  role.sevenDays ?? { goals: [], prizes: [] }

function isDue(player: Player, kind: Kind, which: number): boolean {
  const had = claimed(player)
  if (kind === 'goals')
    return (row('SevenDayBeGodCfg', which)?.taskId ?? []).every(task => player.role.doneTasks?.includes(task))
  const { taskType, tssknum = Number.POSITIVE_INFINITY } = row('SevenDayBeGodListCfg', which) ?? {}
  return goals.filter(goal => goal.taskType === taskType && had.goals.includes(goal.id)).length >= tssknum
}
const rewardOf = (kind: Kind, which: number): Share | undefined =>
  row(kind === 'goals' ? 'SevenDayBeGodCfg' : 'SevenDayBeGodListCfg', which)?.itemCommon

function note(player: Player, kind: Kind, which: number): void {
  const had = claimed(player)
  player.role.sevenDays = { ...had, [kind]: [...had[kind], which] }
}

function stateOf(player: Player) {
  const had = claimed(player)
  const listOf = (kind: Kind, taskType: number) =>
    (kind === 'goals' ? goals : prizes)
      .filter(row => row.taskType === taskType && had[kind].includes(row.id))
      .map(row => ({ id: row.id, isClaimed: CLAIMED }))
  return {
    glanceList: listOf('goals', TASK_TYPE.TASK_SEVENDAYGOD1),
    deificationList: listOf('goals', TASK_TYPE.TASK_SEVENDAYGOD2),
    glanceAccumulateList: listOf('prizes', TASK_TYPE.TASK_SEVENDAYGOD1),
    deificationAccumulateList: listOf('prizes', TASK_TYPE.TASK_SEVENDAYGOD2),
    time: mayJoin(player, id) ? (runOf(player.game, id)?.end ?? 0) - player.game.date() : 0,
  }
}

/** What one fells before the level that shows their page counts, too. */
function begin(player: Player): void {
  if (!player.isBot && runOf(player.game, id)) assign(player, tasks)
}

export default feature({
  ready: begin,

  /** Unclaimed rewards: of each goal that is done, and then those for the number of goals. */
  earned(player, activity, isOver) {
    if (activity !== id || !isOver) return []
    const things: Share[] = []
    for (const kind of ['goals', 'prizes'] as const)
      for (const { id: which } of kind === 'goals' ? goals : prizes) {
        const thing = rewardOf(kind, which)
        if (!thing || claimed(player)[kind].includes(which) || !isDue(player, kind, which)) continue
        note(player, kind, which)
        things.push(thing)
      }
    return things
  },

  requests: {
    [ProtoId.C_226]: stateOf,
    [ProtoId.C_227](player, { id: which, type }) {
      needActivity(player, id)
      const kind = kinds[type]
      const thing = kind && rewardOf(kind, which)
      if (!thing) throw new Refusal('e_param')
      if (claimed(player)[kind].includes(which)) throw new Refusal('e_got')
      if (!isDue(player, kind, which)) throw new Refusal('e_notget')
      needRoomFor(player, [thing])
      note(player, kind, which)
      giveAll(player, [thing])
      player.send(ProtoId.S_226, stateOf(player))
      return null
    },
  },
})
