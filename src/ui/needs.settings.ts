// What the settings window and the developer tools ask of the rooms above. Each slot bears the name of the class that
// fills it, each call the name of its operation.
import type { SkillRow } from '../combat/tables'
import { need } from '../engine/needs'

type Id = string | number

// ---- platform ----

export const pfManger = need('platform', {
  isDrovan: (): boolean => false,
  /** The remote files come from a server that only developers use. */
  isTestRoot: (): boolean => false,
})

// ---- combat ----

export const skillManager = need('combat', {
  /** Nothing for a skill that the player hasn't learned. */
  getSkill: (_id: Id): { model: SkillRow } | undefined => undefined,
  getSkillCfgByPrefix: (_id: Id): SkillRow | undefined => undefined,
})
export const skillControl = need('combat', {
  /** What attacks by default: that skill, or the one that the settings name. */
  setPublicSkill: (_skillId?: number): void => {},
  /** Reads the settings of skills that are cast by themselves. */
  initAutoQueue: (): void => {},
})

// ---- hud ----

export const sysOpenManager = need('hud', { openAllSystem: (): void => {} })
