// A player with skills on a map without a screen, where tests let time pass.
import { afterEach, beforeEach, vi } from 'vitest'
import { useGameTables } from '../../content/testing'
import { ATT } from '../config/ATT'
import { type JOB, PK_RELATION } from '../config/enums'
import { userDefaults } from '../config/UserConst'
import { EventUtils } from '../core/EventUtils'
import { GameAPI } from '../core/GameAPI'
import { NetAPI } from '../core/NetAPI'
import { ServerTimeUtils } from '../core/ServerTimeUtils'
import { UserConfigManager } from '../core/UserConfigManager'
import { FlyNumComp } from '../ui/FlyNumComp'
import type { Character } from '../world/Character'
import type { Critter } from '../world/Critter'
import { CritterType } from '../world/CritterConst'
import { add, addSelf, step, useEntities } from '../world/entities.fixture'
import { MapManager } from '../world/MapManager'
import type { SelfData } from '../world/SelfData'
import { Autopilot } from './Autopilot'
import { casts } from './casting'
import { publicCd } from './cooldown'
import { SelfControl } from './SelfControl'
import { SkillControl } from './SkillControl'
import { SkillManager } from './SkillManager'
import './register'

/** Requests and events, each as its id or name with what it carries. */
export let told: unknown[][] = []
export const toldOf = (...names: (string | number)[]) =>
  told.filter(([name]) => names.includes(name as string))
/** Numbers over the fight: font and text. */
export let floated: [font: string, text: string, delay: number][] = []

/** Lets so many ms pass on all clocks, in frames of 20 ms. */
export function pass(ms: number): void {
  for (let left = ms; left > 0; left -= 20) {
    vi.advanceTimersByTime(Math.min(left, 20))
    step(Math.min(left, 20))
  }
}

export function useFights(): void {
  useEntities()
  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['Date', 'performance'] })
    useGameTables()
    told = []
    floated = []
    Object.assign(casts, { defaultSkillId: 0, lastClickSkill: 0, pressedAt: 0, skillLock: false })
    publicCd.since = 0
    const { emit } = EventUtils.instance
    vi.spyOn(EventUtils.instance, 'emit').mockImplementation((name, ...args) => {
      told.push([name, ...args])
      emit.call(EventUtils.instance, name, ...args)
    })
    vi.spyOn(NetAPI, 'sendMsg').mockImplementation((id, body) => void told.push([id, body]))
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
  const data = GameAPI.selfData as SelfData
  data.job = job
  SelfControl.getInstance().init()
  self.node.addComponent(Autopilot)
  SkillManager.initSkill(skills.map(id => ({ id, currentExp: 0, time: 0, lefttime: 0, list: [] })))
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
