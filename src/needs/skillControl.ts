// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import type { SkillEffectPars } from '../combat/tables'
import { need } from '../engine/needs'
import type { CritterBase } from '../world/figures/CritterBase'

export const skillControl = need('combat', {
  /** Casts the skill, as a press on its button does. */
  manaulUseSkill: (_skillId: number): void => {},
  /** What attacks by default: that skill, or the one that the settings name. */
  setPublicSkill: (_skillId?: number): void => {},
  /** Reads the settings of skills that are cast by themselves. */
  initAutoQueue: (): void => {},
  /** Casts what the player's settings leave to the client, once a frame. */
  checkAutoSkill: (): void => {},
  /** Milliseconds until the next skill may be cast; negative when it might have been already. */
  getPublicCdTime: (): number => Number.NEGATIVE_INFINITY,
  /** The cast is interrupted. */
  breakSkill: (): void => {},
  /** Gathering is interrupted. */
  breakCollect: (): void => {},
  /** Shows the effects of a skill. */
  playSkillEffect: (
    _effects: readonly SkillEffectPars[],
    _owner: CritterBase,
    _dir: number,
    _x: number,
    _y: number,
  ): void => {},
  /** The player strikes faster or slower than before. */
  updatePublicSkillCd: (): void => {},
})
