// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import type { SkillEffectPars } from '../combat/tables'
import { need } from '../engine/needs'
import type { CritterBase } from '../world/figures/CritterBase'

/** Skills of the player, and their effects. */
export const skillControl = need('combat', {
  /** Uses a skill, as a press on its button does. */
  manaulUseSkill: (_skillId: number): void => {},
  /** Sets the skill for ordinary attacks; without an id the one from the settings. */
  setPublicSkill: (_skillId?: number): void => {},
  /** Fills the queue of attacks that take turns in an automatic fight. */
  initAutoQueue: (): void => {},
  /** Uses the skills that the settings make automatic. Called in each frame. */
  checkAutoSkill: (): void => {},
  /** The ms until the next skill can be used; negative if that time has passed. */
  getPublicCdTime: (): number => Number.NEGATIVE_INFINITY,
  /** Called when the player enters a map. It does nothing: a cast that was sent can't be cancelled. */
  breakSkill: (): void => {},
  /** Interrupts the collecting of something. */
  breakCollect: (): void => {},
  /** Shows the effects of a skill. */
  playSkillEffect: (
    _effects: readonly SkillEffectPars[],
    _owner: CritterBase,
    _dir: number,
    _x: number,
    _y: number,
  ): void => {},
  /** Adjusts the shared cooldown to the player's attack speed. */
  updatePublicSkillCd: (): void => {},
})
