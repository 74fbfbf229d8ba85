import type { AddSkillResp, Id } from '../../protocol/codec'
import type { AUTO_STATE } from '../config/enums'
import type { Critter } from '../world/figures/Critter'

declare module '../core/events' {
  interface Events {
    /** The automatic state of the player's figure has changed. */
    AUTO_ROAD: [state: AUTO_STATE]
    /** A skill has been used, and the others wait for `ms`; 0 means that it is ready again. */
    SKILL_CD: [skillId: number, ms: number]
    SKILL_EXP_CHANGE: []
    SKILL_LVUP: [message: Id]
    SKILL_CHANGE: [message: AddSkillResp]
    SKILL_NEW_ADD: [skillId: string]
    /** The player's life has changed. The id is only given when he has revived. */
    SELF_HURTED: [id?: string]
    /** A cast, the player's own included, has changed his life. */
    SELF_SKILL_CB: []
    PLAYER_ATTACK_SELF: [player: Critter]
    /** The life of the player's target has changed to `hp`. */
    HURTED: [id: string, hp: number]
  }
}
