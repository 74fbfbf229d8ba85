// Builds the rows of `TaskCfg` for the main task and the side stories from short descriptions.
import type { Command } from '../../src/core/CmdUtils'
import { TASK_TYPE } from '../../src/tasks/records/taskConst'
import type { TaskRow } from '../../src/tasks/tables'
import { bossId, eliteId, grounds, monsterId, type PlacedGround, plantId, tierOf } from '../grounds'
import { spawns } from '../maps/spawns'
import { coins, exp, minutesOfLevel, storyShare } from '../progression'
import { finds } from './finds'

type Task = Partial<TaskRow> & Pick<TaskRow, 'finishCondition' | 'finishConditionPars' | 'desc'>

const groundOf = (map: string): PlacedGround => {
  const ground = grounds.find(other => other.map === map)
  if (!ground) throw new Error(`${map} is no hunting ground`)
  return ground
}

/** A command that leads somewhere. If that is far away, the player is transferred. */
export const travelTo = (...command: (string | number)[]): Command => ['travel', command]

/** The columns of a task that is handed in at an NPC. */
export const handInAt = (npc: string): Pick<TaskRow, 'relayNpcId' | 'commitcmd'> => ({
  relayNpcId: npc,
  commitcmd: travelTo('npc', npc),
})

// ---- conditions ----

/** A task to talk to an NPC, at whom it is also handed in. */
export const talk = (to: string, desc: string): Task => ({
  finishCondition: 'talk',
  finishConditionPars: [],
  desc,
  completeDesc: desc,
  relayNpcId: to,
})

/** The place of a kind of monster or plant. */
export function homeOf(id: string): [map: string, x: number, y: number] {
  const home = spawns.find(({ template }) => template === id)
  if (!home) throw new Error(`${id} lives nowhere`)
  return [home.map, home.x, home.y]
}

/**
 * A task to kill monsters. It leads to them, and the automatic fight there prefers them. `rank` is a word in front of
 * the monster's name.
 */
const killTask = (id: string, count: number, rank = ''): Task => ({
  finishCondition: 'killMons',
  finishConditionPars: [id, count],
  desc: `击败${rank}%s（%s/%s）`,
  docmd: travelTo('gotofight', ...homeOf(id), id),
})
/** A task to kill monsters of a ground. `kind` is the index in its list of monsters. */
export const kill = (map: string, kind: number, count: number): Task =>
  killTask(monsterId(groundOf(map), kind), count)
/** A task to kill the elite monster of a ground. */
export const killElite = (map: string): Task => killTask(eliteId(groundOf(map)), 1)
/** A task to kill the boss of a ground. */
export const killBoss = (map: string): Task => killTask(bossId(groundOf(map)), 1, '首领')

const collect = (id: string, count: number, verb: string): Task => ({
  finishCondition: 'f_CollectItem',
  finishConditionPars: ['', count, '', id],
  desc: `${verb}%s（%s/%s）`,
  docmd: travelTo('collect', id, ...homeOf(id)),
})
/** A task to gather the plant of a ground. */
export const gather = (map: string, count: number): Task => collect(plantId(groundOf(map)), count, '采集')
/** A task to find some of the things that lie among monsters: see `finds.ts`. */
export const find = (what: keyof typeof finds, count: number): Task => collect(finds[what].id, count, '找到')

/** A task to go to a ground. */
export const enter = (map: string): Task => ({
  finishCondition: 'f_IntoMap',
  finishConditionPars: ['', map],
  desc: '前往%s',
  docmd: travelTo('goto', map, ...groundOf(map).places.enter),
})

/** A task to wear some pieces of equipment. */
export const wear = (count: number): Task => ({
  finishCondition: 'checkPutOnEquip',
  finishConditionPars: [count],
  desc: '穿戴装备（%s/%s）',
  docmd: ['show', 'BagPanel'],
})

/** A task to reach a level. It leads to the hunting ground for the levels before it. */
export function reach(level: number): Task {
  const ground = grounds.findLast(({ from }) => from < level) ?? groundOf('m1021')
  return {
    finishCondition: 'checkLevel',
    finishConditionPars: [level],
    desc: '等级提升（%s/%s）',
    docmd: travelTo('gotofight', ground.map),
  }
}

// ---- the main task ----

export interface Chapter {
  /** The level that a player has when he reaches this task. */
  level: number
  name: string
  task: Task
  /** The task was inserted later. The ids of the others must not change, because characters save them. */
  isInserted?: true
  /** The NPC at whom it is handed in, and what he says then. Without one it is handed in on the spot. */
  npc?: string
  says?: string
  /** A reward in addition to experience and coins: an item, or one for each job. */
  gift?: string | readonly [warrior: string, mage: string, taoist: string]
  /** The number of this item; 1 by default. */
  giftCount?: number
}

/**
 * The share of the planned experience that a task gives as its reward; the rest comes from the monsters that the player
 * kills for it. Below level 30 it is all of it, so that the main task alone is enough to level up quickly.
 */
const rewardAt = (level: number): number => (level < 30 ? 1 : 0.3)

/** The experience that the rewards of the main task have to give between two levels. */
function expBetween(from: number, to: number): number {
  let sum = 0
  for (let level = from; level < to; level++)
    sum += exp(minutesOfLevel(level) * storyShare(level) * rewardAt(level), level)
  return sum
}

/** The level from which levelling up takes longer than the tasks in between. */
const SLOW_LEVEL = 31

/**
 * Inserts a task to reach the level of the next chapter where that is needed: before each new map but the first and,
 * from `SLOW_LEVEL` on, before the first chapter of each level. Otherwise all chapters of a map would follow at once,
 * and then hours of hunting without any.
 */
function withLevelTask(chapter: Chapter, i: number, story: readonly Chapter[]): Chapter[] {
  const { level, task } = chapter
  const isJourney = task.finishCondition === 'f_IntoMap'
  const isToFirstMap = isJourney && level < 10
  const isFirstOfLevel = story[i - 1]?.level !== level
  const needsLevelTask = isJourney ? !isToFirstMap : level >= SLOW_LEVEL && isFirstOfLevel
  if (!needsLevelTask) return [chapter]
  const completion = {
    commitcmd: ['committask'],
    completeDesc: isJourney ? '修为已至，可以启程' : '修为已至',
  }
  const hunt: Chapter = { level, name: '厉兵秣马', task: { ...reach(level), ...completion } }
  // level tasks before a new map have numbers of their own; the others were inserted later
  return [isJourney ? hunt : { ...hunt, isInserted: true }, chapter]
}

/** The rows of the main task, one after the other. Tasks of the same level share the experience for that level. */
export function mainTasks(story: readonly Chapter[]): TaskRow[] {
  const all = story.flatMap(withLevelTask)
  const ids = idsOf(all)
  return all.map(({ level, name, task, npc, says, gift, giftCount = 1 }, i, chapters) => {
    const nextLevel = chapters.slice(i + 1).find(later => later.level > level)?.level ?? level + 1
    const sameLevelCount = chapters.filter(other => other.level === level).length
    const giftItems = [gift ?? []].flat()
    return {
      id: ids[i] ?? '',
      name,
      type: TASK_TYPE.TASK_MAINLINE,
      typeName: '[主线]',
      flag: 'maiui_mubiao',
      order: 1,
      ...(says && { says }),
      ...(npc && handInAt(npc)),
      completeDesc: '回禀%s',
      ...task,
      finishResult: ['e_AddExp', 'e_AddBindMoney', ...(gift ? [giftEffect(giftItems)] : [])],
      finishResultPars: [
        [Math.round(expBetween(level, nextLevel) / sameLevelCount)],
        [coins(1, level)],
        ...(gift ? [[giftItems.join('#'), giftCount]] : []),
      ],
      ...(i && { after: ids[i - 1] }),
    }
  })
}

/** The id of the main task for a player of this level, or undefined if he has finished all of them. */
export function taskAt(level: number, story: readonly Chapter[]): string | undefined {
  const all = story.flatMap(withLevelTask)
  return idsOf(all)[all.findIndex(chapter => chapter.level >= level)]
}

/** The ids of the main tasks: numbers in order. Inserted ones have the previous number and a letter. */
function idsOf(chapters: readonly Chapter[]): string[] {
  let number = 0
  let letter = 0
  return chapters.map(({ isInserted }) => {
    if (isInserted) letter++
    else [number, letter] = [number + 1, 0]
    const id = `TZ${String(number).padStart(3, '0')}`
    return letter ? id + 'abcdefghijklmnopqrstuvwxyz'.charAt(letter - 1) : id
  })
}

// ---- side stories ----

/**
 * The endings of the ids of gear by slot, with one piece for each job if it differs. The start depends on the ground's
 * tier.
 */
const gearEndings = {
  weapon: ['00', '10', '20'],
  clothes: ['01', '11', '21'],
  helmet: ['32'],
  necklace: ['33'],
  bracelet: ['34'],
  ring: ['36'],
  belt: ['38'],
  boots: ['39'],
} as const

/** A side story of an NPC. */
export interface Tale {
  map: string
  /** The NPC who tells it. `intro` is what he says first. */
  npc: string
  title: string
  intro: string
  /** The level from which it is offered; by default three above the level of the ground. */
  level?: number
  steps: { name: string; task: Task; says: string }[]
  /** The slot of the gear that is the final reward. */
  gift: keyof typeof gearEndings
}

/** The rows of a side story's tasks. It is offered after the main task has led to its ground. */
export function sideTasks(
  { map, npc, title, intro, level, steps, gift }: Tale,
  main: readonly TaskRow[],
): TaskRow[] {
  const ground = groundOf(map)
  const needLv = level ?? ground.from + 3
  const arrival = main.find(
    ({ finishCondition, finishConditionPars: [, to] }) => finishCondition === 'f_IntoMap' && to === map,
  )
  if (!arrival) throw new Error(`the main task doesn't lead to ${map}`)
  const first = { name: title, task: talk(npc, '听听%s的心事'), says: intro }
  return [first, ...steps].map(({ name, task, says }, i) => {
    const isLast = i === steps.length
    // the first task is only a talk; in coins each task is worth three times as many minutes
    const expMinutes = i ? 1 : 0.2
    const pieces = gearEndings[gift].map(end => `EB${tierOf(ground)}${end}`)
    return {
      id: sideId(map, i),
      name,
      type: TASK_TYPE.TASK_BRANCH,
      typeName: '[支线]',
      flag: 'maiui_npc',
      order: 10,
      ...handInAt(npc),
      says,
      completeDesc: '回禀%s',
      ...task,
      finishResult: ['e_AddExp', 'e_AddBindMoney', ...(isLast ? [giftEffect(pieces)] : [])],
      finishResultPars: [
        [exp(expMinutes, needLv)],
        [coins(expMinutes * 3, needLv)],
        ...(isLast ? [[pieces.join('#'), 1]] : []),
      ],
      needLv,
      after: i ? sideId(map, i - 1) : arrival.id,
    }
  })
}
/** The effect that gives one of these pieces: the one for the player's job, if there are several. */
const giftEffect = ({ length }: readonly string[]): string => (length > 1 ? 'e_AddVocationItem' : 'e_AddItem')
const sideId = (map: string, i: number): string => `ZX${map.slice(1)}${i + 1}`
