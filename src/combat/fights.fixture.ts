// A player with skills on a map without a screen, where tests let time pass.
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

/** Requests and events, each as its id or name with what it carries. */
export let told: unknown[][] = []
export const toldOf = (...names: (string | number)[]) =>
  told.filter(([name]) => names.includes(name as string))
/** What takes the reply to a request that has one, the latest last. */
export let answers: ((reply: unknown, result: number) => void)[] = []
/** Numbers over the fight: font and text. */
export let floated: [font: string, text: string, delay: number][] = []

/** Lets `ms` pass on all clocks, in frames of 20 ms. */
export function pass(ms: number): void {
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
    told = []
    floated = []
    answers = []
    Object.assign(casts, { defaultSkillId: 0, lastClickSkill: 0, meantUntil: 0, skillLock: false })
    publicCd.since = 0
    hunt.prey = null
    const { emit } = EventUtils.instance
    vi.spyOn(EventUtils.instance, 'emit').mockImplementation((name, ...args) => {
      told.push([name, ...args])
      emit.call(EventUtils.instance, name, ...args)
    })
    vi.spyOn(NetAPI, 'sendMsg').mockImplementation((id, body) => void told.push([id, body]))
    vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((id, body, answer) => {
      told.push([id, body])
      answers.push(answer as (typeof answers)[number])
    })
    vi.spyOn(FlyNumComp, 'playBlood').mockImplementation(
      (_whom, font, text, delay) => void floated.push([font.replace('bmfont/', ''), String(text), delay]),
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

/** The player at a cell, with skills by their full ids. */
export function player(job: JOB, skills: string[], x = 20, y = 20): Fight {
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

export function monster(id: string, x: number, y: number, more: Partial<Record<ATT, unknown>> = {}): Critter {
  return add(id, CritterType.MONSTER, x, y, { ...enemy, [ATT.net_template_id]: '102101', ...more })
}
export function rival(id: string, x: number, y: number, more: Partial<Record<ATT, unknown>> = {}): Critter {
  return add(id, CritterType.PLAYER, x, y, { ...enemy, ...more })
}

export const now = () => ServerTimeUtils.clientTime
