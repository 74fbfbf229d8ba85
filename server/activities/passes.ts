// The battle passes (战令, 通行证): tasks give experience, experience gives levels, and each level has a free reward and one
// for players who have bought the pass.
import { findRow, table } from '../../content/tables'
import type { Message } from '../../protocol/codec'
import { ProtoId } from '../../protocol/ids'
import type { PassLevelRow, PassTaskRow } from '../../src/activities/checks/tables'
import { ACTIVE_IDS } from '../../src/config/enums'
import { mayJoin, needActivity } from '../base/activities'
import { giveAll, hasRoomFor, needRoomFor, type Share } from '../base/goods/bag'
import { doAllPossible, Refusal } from '../base/Refusal'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import { assignTasks, forgetTasks } from '../tasks/records'
import type { Player } from '../world/Player'

declare module '../base/Role' {
  interface Role {
    /** The character's progress in each pass, by the id of the pass. */
    passes?: Record<string, Progress>
  }
}
interface Progress {
  /** When the run began to which the progress belongs. */
  since: number
  exp: number
  isBought?: true
  /** The levels whose rewards were claimed: the free ones, and those for buyers. */
  free: number[]
  paid: number[]
  /** The ids of the tasks whose experience was claimed. */
  tasks: string[]
}

interface Pass {
  id: string
  levels: readonly PassLevelRow[]
  tasks: readonly PassTaskRow[]
  constants: 'ZhanLingConstCfg' | 'HeFuZhanLingConstCfg'
  stateMessage: ProtoId.S_222 | ProtoId.S_243
}
const openingPass: Pass = {
  id: ACTIVE_IDS.Activity_kfzl,
  levels: table('ZhanLingRewardCfg'),
  tasks: table('ZhanLingTaskCfg'),
  constants: 'ZhanLingConstCfg',
  stateMessage: ProtoId.S_222,
}
const passAfterMerge: Pass = {
  id: ACTIVE_IDS.Activity_hfzl,
  levels: table('HeFuZhanLingRewardCfg'),
  tasks: table('HeFuZhanLingTaskCfg'),
  constants: 'HeFuZhanLingConstCfg',
  stateMessage: ProtoId.S_243,
}
const passes = [openingPass, passAfterMerge]

/** The two tracks of rewards. */
export enum Track {
  FREE,
  PAID,
}
/** The pages of the window on which a player can claim everything at once. A third one exchanges experience. */
export enum Page {
  REWARDS,
  TASKS,
}

const constantOf = ({ constants }: Pass, name: string): string =>
  String(findRow(constants, name)?.value ?? '')

/** The player's progress in the current run. The first call of a run creates it. */
function progressOf(player: Player, { id }: Pass): Progress {
  const since = runOf(player.game, id)?.start ?? 0
  const saved = player.role.passes?.[id]
  if (saved?.since === since) return saved
  const fresh: Progress = { since, exp: 0, free: [], paid: [], tasks: [] }
  player.role.passes = { ...player.role.passes, [id]: fresh }
  return fresh
}
function change(player: Player, pass: Pass, changes: Partial<Progress>): void {
  player.role.passes = { ...player.role.passes, [pass.id]: { ...progressOf(player, pass), ...changes } }
}
const levelOf = ({ levels }: Pass, { exp }: Progress): number =>
  levels.findLast(({ t_exp }) => t_exp <= exp)?.lv ?? 0

function stateOf(player: Player, pass: Pass) {
  const progress = progressOf(player, pass)
  return {
    lv: levelOf(pass, progress),
    exp: progress.exp,
    generals: progress.free,
    highs: progress.paid,
    status: progress.isBought ? 1 : 0,
    taskList: progress.tasks,
    time: (runOf(player.game, pass.id)?.end ?? 0) - player.game.date(),
  }
}
const tell = (player: Player, pass: Pass): void => player.send(pass.stateMessage, stateOf(player, pass))

const need = (player: Player, { id }: Pass): void => needActivity(player, id)
/** Starts the tasks of each pass that the player has reached by his level. */
function startTasks(player: Player): void {
  if (player.isBot) return
  for (const pass of passes) {
    const ids = pass.tasks.flatMap(({ taskId }) => taskId)
    const since = player.role.passes?.[pass.id]?.since
    const run = runOf(player.game, pass.id)
    // the tasks of an earlier run are deleted, whether or not they are done
    if (since !== undefined && since !== run?.start) forgetTasks(player, ids)
    if (!mayJoin(player, pass.id)) continue
    progressOf(player, pass)
    assignTasks(player, ids)
  }
}

// ---- what can be claimed ----

interface Claim {
  things: Share[]
  /** The fields of the progress that change when the items are given. */
  changes: Partial<Progress>
}
const NOTHING: Claim = { things: [], changes: {} }

/** All rewards that can be claimed, or only that of one level and track. */
function claimableRewards(player: Player, pass: Pass, only?: { lv: number; track: Track }): Claim {
  const progress = progressOf(player, pass)
  const { free, paid, isBought } = progress
  // players begin at level 0, which has no rewards
  const reached = pass.levels.filter(({ lv }) => lv > 0 && lv <= levelOf(pass, progress))
  const unclaimed = (track: Track, claimed: readonly number[]) =>
    reached.filter(({ lv }) => !claimed.includes(lv) && (!only || (only.lv === lv && only.track === track)))
  const freeLevels = unclaimed(Track.FREE, free)
  const paidLevels = isBought ? unclaimed(Track.PAID, paid) : []
  return {
    things: [
      ...freeLevels.map(({ itemCommon }) => itemCommon),
      ...paidLevels.map(({ itemHigh }) => itemHigh),
    ],
    changes: {
      free: [...free, ...freeLevels.map(({ lv }) => lv)],
      paid: [...paid, ...paidLevels.map(({ lv }) => lv)],
    },
  }
}

/** The progress after claiming the experience of all finished tasks, or only of one; `undefined` if none is finished. */
function claimTasks(player: Player, pass: Pass, only?: number): Partial<Progress> | undefined {
  const { tasks, exp } = progressOf(player, pass)
  const done = player.role.doneTasks ?? []
  const finished = pass.tasks.filter(
    ({ id, taskId }) =>
      !tasks.includes(String(id)) &&
      (only === undefined || Number(id) === only) &&
      taskId.every(task => done.includes(task)),
  )
  if (!finished.length) return undefined
  return {
    tasks: [...tasks, ...finished.map(({ id }) => String(id))],
    exp: finished.reduce((sum, task) => sum + task.exp, exp),
  }
}

/** Chests for the experience beyond the last level: a number of them, or as many as possible. */
function claimableChests(player: Player, pass: Pass, wanted?: number): Claim {
  const { exp } = progressOf(player, pass)
  const cost = Number(constantOf(pass, 'gift_cost_exp'))
  const expOfLastLevel = pass.levels.at(-1)?.t_exp ?? exp
  const maximum = Math.floor((exp - expOfLastLevel) / cost)
  const count = wanted ?? maximum
  if (!(count >= 1 && count <= maximum)) return NOTHING
  return {
    things: [[constantOf(pass, 'gift_cost_item_id'), count]],
    changes: { exp: exp - count * cost },
  }
}

/** Puts all items into the bag, or refuses if it has no room for them. */
function give(player: Player, pass: Pass, { things, changes }: Claim): void {
  if (!things.length) throw new Refusal('e_notget')
  needRoomFor(player, things)
  change(player, pass, changes)
  giveAll(player, things)
}
/** Gives the rewards of all levels. If the bag has no room for all, gives as many as possible. */
function giveAllLevels(player: Player, pass: Pass): void {
  const all = claimableRewards(player, pass)
  if (hasRoomFor(player, all.things)) {
    give(player, pass, all)
    return
  }
  const singleRewards = pass.levels
    .flatMap(({ lv }) => [Track.FREE, Track.PAID].map(track => ({ lv, track })))
    .filter(only => claimableRewards(player, pass, only).things.length)
  doAllPossible(
    singleRewards.map(only => () => give(player, pass, claimableRewards(player, pass, only))),
    'e_notget',
  )
}
/** Saves the progress after a claim of tasks, or refuses if there was nothing to claim. */
function saveTasks(player: Player, pass: Pass, changes: Partial<Progress> | undefined): void {
  if (!changes) throw new Refusal('e_notget')
  change(player, pass, changes)
}

/** A request that changes something in a pass, and then sends the new state. */
const request =
  <B>(pass: Pass, act: (player: Player, pass: Pass, body: B) => void) =>
  (player: Player, body: B): null => {
    need(player, pass)
    act(player, pass, body)
    tell(player, pass)
    return null
  }

const claim = (player: Player, pass: Pass, { lv, track }: Message<'ClaimPassReward'>) =>
  give(player, pass, claimableRewards(player, pass, { lv, track }))
const claimTask = (player: Player, pass: Pass, { task }: Message<'ClaimPassTask'>) =>
  saveTasks(player, pass, claimTasks(player, pass, task))
const exchange = (player: Player, pass: Pass, { count }: Message<'ExchangePassExp'>) =>
  give(player, pass, claimableChests(player, pass, count))
function claimAll(player: Player, pass: Pass, { page }: Message<'ClaimPassPage'>): void {
  if (page === Page.TASKS) saveTasks(player, pass, claimTasks(player, pass))
  else if (page === Page.REWARDS) giveAllLevels(player, pass)
  else give(player, pass, claimableChests(player, pass))
}

export default feature({
  ready: startTasks,

  sells(player, { activity, gift }) {
    const pass = passes.find(({ id }) => id === activity)
    if (!pass || String(gift) !== constantOf(pass, 'gift_id')) return undefined
    return {
      check: () => need(player, pass),
      isGone: !runOf(player.game, pass.id) || progressOf(player, pass).isBought === true,
      give() {
        change(player, pass, { isBought: true })
        tell(player, pass)
      },
    }
  },

  /** Everything that the player could have claimed before the end. The tasks come first, since they raise the level. */
  earned(player, activity, isOver) {
    const pass = isOver && passes.find(({ id }) => id === activity)
    if (!pass || !player.role.passes?.[pass.id]) return []
    change(player, pass, claimTasks(player, pass) ?? {})
    const levels = claimableRewards(player, pass)
    change(player, pass, levels.changes)
    const chests = claimableChests(player, pass)
    change(player, pass, chests.changes)
    return [...levels.things, ...chests.things]
  },

  requests: {
    // the pass of a new server: its state, and claiming rewards, whole pages, tasks and chests
    [ProtoId.C_222](player) {
      need(player, openingPass)
      return stateOf(player, openingPass)
    },
    [ProtoId.C_224]: request(openingPass, claim),
    [ProtoId.C_225]: request(openingPass, claimAll),
    [ProtoId.C_241]: request(openingPass, claimTask),
    [ProtoId.C_242]: request(openingPass, exchange),
    // the same requests for the pass after a merge
    [ProtoId.C_243](player) {
      need(player, passAfterMerge)
      return stateOf(player, passAfterMerge)
    },
    [ProtoId.C_245]: request(passAfterMerge, claim),
    [ProtoId.C_246]: request(passAfterMerge, claimAll),
    [ProtoId.C_247]: request(passAfterMerge, claimTask),
    [ProtoId.C_248]: request(passAfterMerge, exchange),
  },
})
