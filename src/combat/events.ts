import type { AddSkillResp, Id } from '../../protocol/codec'
import type { AUTO_STATE } from '../config/enums'
import type { Critter } from '../world/figures/Critter'

declare module '../core/events' {
  interface Events {
    /** The automatic state of the player's figure has changed. */
    AUTO_ROAD: [state: AUTO_STATE]
    /** A skill has been used, and the others wait for `ms`; 0 means that it is ready again. */
    SKILL_CD: [skillId: number, ms: number]
    /** The player has practised a skill. */
    SKILL_EXP_CHANGE: []
    /** A skill has reached a level, which its full id in the message contains. */
    SKILL_LVUP: [message: Id]
    /** The player has got a skill, or a borrowed one has been taken back. */
    SKILL_CHANGE: [message: AddSkillResp]
    /** The player has learned a skill with this base id. */
    SKILL_NEW_ADD: [skillId: string]
    /** The player's life has changed. The id, which is his own, is only given when he has revived. */
    SELF_HURTED: [id?: string]
    /** A cast, the player's own included, has changed his life. */
    SELF_SKILL_CB: []
    /** Another player has hit this one. */
    PLAYER_ATTACK_SELF: [player: Critter]
    /** The life of the player's target has changed to `hp`. */
    HURTED: [id: string, hp: number]
  }
}
