// Shows a skill: the caster's animation, and the visual effects.
import { UserConst } from '../../config/UserConst'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import type { Critter } from '../../world/figures/Critter'
import type { CritterBase } from '../../world/figures/CritterBase'
import { EFFECT_TYPE } from '../../world/figures/EffectConst'
import type { SkillAction, SkillEffectPars } from '../tables'
import { publicCd } from './cooldown'
import { SkillFlyEffect } from './SkillFlyEffect'
import { SkillMapLineEffect } from './SkillMapLineEffect'
import { SkillMapPosEffect } from './SkillMapPosEffect'
import { SkillPlayerEffect } from './SkillPlayerEffect'

/** Default length of an animation in ms. */
const ANIMATION_LENGTH = 300
/** An effect's type: on the player's target, or at the aimed point if there is no target. */
const ON_TARGET = -2
/** All values of `DIR`. */
const EVERY_DIRECTION = [0, 1, 2, 3, 4, 5, 6, 7]

/** Plays the caster's animation, which faces the cell x, y. */
export function playSkillAction(
  critter: Critter | null | undefined,
  action: SkillAction | null | undefined,
  x: number,
  y: number,
): void {
  if (!critter || !action?.length) return
  const [type, time = ANIMATION_LENGTH, first, last, rush] = action
  // the player's animation has to end before his next cast
  const length = critter === GameAPI.self ? Math.min(time, publicCd.time) : time
  critter.notifyUseSkill(type, x, y, length, first, last, rush)
}

const showsEffects = (): boolean => !(UserConfigManager.getConfigVal(UserConst.blockSkillEffect, 0) > 0)

/**
 * Plays the visual effects of a skill that is aimed at the cell x, y. Some of them are only for the player who casts it
 * (`isOwn`).
 */
export function playSkillEffect(
  effects: readonly SkillEffectPars[] | null | undefined,
  owner: CritterBase,
  dir: number,
  x: number,
  y: number,
  { isOwn = false } = {},
): void {
  if (effects?.length && showsEffects()) for (const pars of effects) play(pars, owner, dir, x, y, isOwn)
}

function play(
  pars: SkillEffectPars,
  owner: CritterBase,
  dir: number,
  x: number,
  y: number,
  isOwn: boolean,
): void {
  const [kind, effect = 0, delay = 0, time, ...others] = pars
  switch (kind) {
    case EFFECT_TYPE.Critter_Owner: {
      const [zIndex] = others
      SkillPlayerEffect.play(owner.id, effect, dir, delay, time, zIndex)
      break
    }
    case EFFECT_TYPE.Map_Pos: {
      const [ahead, isAtCaster] = others
      const position = isAtCaster === 1 ? owner.getLogicPos() : { x, y }
      SkillMapPosEffect.play(effect, dir, position.x, position.y, delay, time, ahead)
      break
    }
    case EFFECT_TYPE.Map_Line:
    case EFFECT_TYPE.Map_8_Line: {
      const [count, gap] = others
      const directions = kind === EFFECT_TYPE.Map_Line ? [dir] : EVERY_DIRECTION
      for (const each of directions) SkillMapLineEffect.play(effect, each, x, y, delay, time, count, gap)
      break
    }
    case EFFECT_TYPE.Fly_Pos:
      SkillFlyEffect.play(owner.id, effect, dir, x, y, delay, time)
      break
    case EFFECT_TYPE.Shake: {
      const [shakeDelay, shakeCount] = [effect, delay]
      if (isOwn && UserConfigManager.getConfigVal(UserConst.sx_skill_shake, 1) === 1)
        EventUtils.instance.emit(EventType.SHAKE_MAP, shakeDelay, shakeCount)
      break
    }
    case ON_TARGET: {
      const target = isOwn && GameAPI.me.targetId
      const [zIndex] = others
      if (target) SkillPlayerEffect.play(target, effect, dir, delay, time, zIndex)
      else play([EFFECT_TYPE.Map_Pos, ...pars.slice(1)], owner, dir, x, y, isOwn)
    }
  }
}
