// Sets up combat tests: a player with skills on a map without a screen, and a clock that tests move.
import { afterEach, beforeEach, vi } from 'vitest'
import { useGameTables } from '../../content/tables.fixture'
import { ATT } from '../config/ATT'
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
import quickbar from './quickbar/feature'
import { casts } from './skills/casting'
import { publicCd } from './skills/cooldown'
import skills from './skills/feature'
import { SkillControl } from './skills/SkillControl'
import { SkillManager } from './skills/SkillManager'

/** All sent requests and emitted events in order: the id or name, then the parameters. */
export let log: unknown[][] = []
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

export function useFights(): void {
  useEntities()
  useFeatures(auto, buffs, pet, picking, quickbar, skills)
  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['Date', 'performance'] })
    useGameTables()
    log = []
    floatingNumbers = []
    replyHandlers = []
    Object.assign(casts, { defaultSkillId: 0, lastClickSkill: 0, pressExpiresAt: 0, skillLock: false })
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

/** Puts the player on a cell, with the skills of these full ids. */
export function addPlayer(job: JOB, skills: string[], x = 20, y = 20): Fight {
  const self = addSelf(x, y)
  const data = GameAPI.me
  data.job = job
  SelfControl.getInstance().init()
  self.node.addComponent(Autopilot)
  SkillManager.initSkill(
    skills.map(id => ({ id, currentExp: 0, time: 0, lefttime: 0, list: [], isNew: false })),
  )
  SkillControl.init()
  return { self, data }
}

const enemy = { [ATT.net_pk_relation]: PK_RELATION.ENEMY, [ATT.net_hp]: 100, [ATT.net_maxhp]: 100 }

export function addMonster(
  id: string,
  x: number,
  y: number,
  attributes: Partial<Record<ATT, unknown>> = {},
): Critter {
  return add(id, CritterType.MONSTER, x, y, { ...enemy, [ATT.net_template_id]: '102101', ...attributes })
}
export function addRival(
  id: string,
  x: number,
  y: number,
  attributes: Partial<Record<ATT, unknown>> = {},
): Critter {
  return add(id, CritterType.PLAYER, x, y, { ...enemy, ...attributes })
}

export const now = () => ServerTimeUtils.clientTime
