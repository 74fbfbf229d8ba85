// Sets up combat tests: a player with skills on a map without a screen, and a clock that tests move.
import { afterEach, beforeEach, vi } from 'vitest'
import { ITEM } from '../../content/items/ids'
import { useGameTables } from '../../content/tables.fixture'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../config/ATT'
import { DataManager } from '../config/DataManager'
import { type JOB, PK_RELATION } from '../config/enums'
import { userDefaults } from '../config/UserConst'
import { EventUtils } from '../core/EventUtils'
import { useFeatures } from '../core/features.fixture'
import { GameAPI } from '../core/GameAPI'
import { NetAPI } from '../core/net/NetAPI'
import { ServerTimeUtils } from '../core/ServerTimeUtils'
import { UserConfigManager } from '../core/settings/UserConfigManager'
import { FlyNumComp } from '../ui/notices/FlyNumComp'
import type { Character } from '../world/figures/Character'
import type { Critter } from '../world/figures/Critter'
import { CritterType } from '../world/figures/CritterConst'
import { CritterManager } from '../world/figures/CritterManager'
import { add, addSelf, step, useEntities } from '../world/figures/entities.fixture'
import { MapManager } from '../world/map/MapManager'
import type { SelfData } from '../world/player/SelfData'
import { Autopilot } from './auto/Autopilot'
import auto from './auto/feature'
import { hunt } from './auto/hunt'
import { SelfControl } from './auto/SelfControl'
import buffs from './buffs/feature'
import pet from './pet/feature'
import picking from './picking/feature'
import { PickManager } from './picking/PickManager'
import quickbar from './quickbar/feature'
import { casts } from './skills/casting'
import { publicCd } from './skills/cooldown'
import skills from './skills/feature'
import { SkillControl } from './skills/SkillControl'
import { ADDED, BORROWED, SkillManager } from './skills/SkillManager'

/** The `type` of the message that takes a skill from the player. */
const REMOVED = 1

/** All sent requests and emitted events in order: the id or name, then the parameters. */
export let log: unknown[][] = []
/** The entries of `log` with these ids or names. */
export const logOf = (...names: (string | number)[]) => log.filter(([name]) => names.includes(name as string))
/** Callbacks of the requests that wait for a reply, the latest last. */
export let replyHandlers: ((reply: unknown, result: number) => void)[] = []
/** The numbers that have floated up over figures. */
export let floatingNumbers: [font: string, text: string, delay: number][] = []

/** Advances all clocks by `ms`, in frames of 20 ms. */
export function passTime(ms: number): void {
  for (let left = ms; left > 0; left -= 20) {
    vi.advanceTimersByTime(Math.min(left, 20))
    step(Math.min(left, 20))
  }
}

/** Prepares each test of the file, and clears up after it. */
export function useFights(): void {
  useEntities()
  useFeatures(auto, buffs, pet, picking, quickbar, skills)
  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['Date', 'performance'] })
    useGameTables()
    log = []
    floatingNumbers = []
    replyHandlers = []
    Object.assign(casts, {
      defaultSkillId: 0,
      lastClickSkill: 0,
      pressExpiresAt: 0,
      skillLock: false,
      lastAttackAt: Number.NEGATIVE_INFINITY,
    })
    publicCd.since = 0
    hunt.prey = null
    const { emit } = EventUtils.instance
    vi.spyOn(EventUtils.instance, 'emit').mockImplementation((name, ...args) => {
      log.push([name, ...args])
      emit.call(EventUtils.instance, name, ...args)
    })
    vi.spyOn(NetAPI, 'sendMsg').mockImplementation((id, body) => void log.push([id, body]))
    vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((id, body, answer) => {
      log.push([id, body])
      replyHandlers.push(answer as (typeof replyHandlers)[number])
    })
    vi.spyOn(FlyNumComp, 'playBlood').mockImplementation(
      (_whom, font, text, delay) =>
        void floatingNumbers.push([font.replace('bmfont/', ''), String(text), delay]),
    )
  })
  afterEach(() => {
    SelfControl.destroyInstance()
    MapManager.destroyInstance()
    for (const [key, value] of Object.entries(userDefaults)) UserConfigManager.userConfig.set(key, value)
    vi.useRealTimers()
  })
}

export interface Fight {
  self: Character
  data: SelfData
}

/** Puts the player on a cell. His skills are given by base ids for the first level, or by full ids. */
export function addPlayer(job: JOB, skillIds: (number | string)[], x = 20, y = 20): Fight {
  const self = addSelf(x, y)
  const data = GameAPI.me
  data.job = job
  SelfControl.getInstance().init()
  self.node.addComponent(Autopilot)
  SkillManager.initSkill(
    skillIds.map(id => ({ id: String(id), currentExp: 0, time: 0, lefttime: 0, list: [], isNew: false })),
  )
  SkillControl.init()
  return { self, data }
}

/** The server lends the player the skill with this full id for `time` ms; -1 means that he keeps it. */
export const lend = (id: string, time = 1000) =>
  SkillManager.onAddOrRemoveSkill({ id, type: ADDED, status: BORROWED, lefttime: time })
/** The server takes a borrowed skill back. */
export const takeBack = (id: string) =>
  SkillManager.onAddOrRemoveSkill({ id, type: REMOVED, status: 0, lefttime: 0 })

/** The row of `MonsterCfg` for monsters without a template of their own. */
const USUAL_MONSTER = '102101'
/** The attributes of enemies: hostile to the player, with all of their 100 points of life. */
const enemy = { [ATT.net_pk_relation]: PK_RELATION.ENEMY, [ATT.net_hp]: 100, [ATT.net_maxhp]: 100 }

/** Replaces the rows of `MonsterCfg`: the monsters by their ids, with their `quality`, which is `BOSS` for a boss. */
export function defineMonsters(qualities: Record<string, number>): void {
  const rows = Object.entries(qualities).map(([id, quality]) => [id, { id, quality }] as never)
  DataManager.setTable('MonsterCfg', rows)
}

/** Adds a hostile monster. */
export function addMonster(
  id: string,
  x: number,
  y: number,
  attributes: Partial<Record<ATT, unknown>> = {},
): Critter {
  return add(id, CritterType.MONSTER, x, y, { ...enemy, [ATT.net_template_id]: USUAL_MONSTER, ...attributes })
}
/** Adds another player, who is hostile unless `attributes` say otherwise. */
export function addRival(
  id: string,
  x: number,
  y: number,
  attributes: Partial<Record<ATT, unknown>> = {},
): Critter {
  return add(id, CritterType.PLAYER, x, y, { ...enemy, ...attributes })
}

interface DropOptions {
  item?: string
  isOwn?: boolean
}
/** Puts a drop on the ground: a potion of the player, unless told otherwise. */
export const addDrop = (
  id: string,
  x: number,
  y: number,
  { item = ITEM.healingPotion, isOwn = true }: DropOptions = {},
): Critter =>
  add(id, CritterType.ITEM, x, y, { [ATT.net_item_owner]: Number(isOwn), [ATT.net_template_id]: item })
/** The drops that were requested, by request. */
export const requestedDrops = () => logOf(ProtoId.C_512).map(([, body]) => (body as { list: string[] }).list)
/** Grants all requests for drops: these disappear. */
export function handOutDrops(): void {
  for (const id of requestedDrops().flat()) {
    PickManager.remNeedPickItemById(id)
    if (CritterManager.instance.getCritterBase(id)) CritterManager.instance.removeCritter(id)
  }
}

/** The client's time in ms. */
export const now = () => ServerTimeUtils.clientTime
