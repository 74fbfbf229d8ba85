import { findRow } from '../../content/tables'
import type { SkillRow } from '../../src/combat/tables'
import { isRush } from './blowEffects'
import { directionTo, next } from './cells'
import type { Fighter } from './Fighter'
import { deal } from './hits'
import { markGround } from './marks'
import { type Aim, whomItHits } from './scope'
import { Trap } from './Trap'

/** Carries out a skill of any fighter. The caller has checked that he may use it. */
export function cast(caster: Fighter, skill: SkillRow, aim: Aim): void {
  const { region } = caster
  if (!region) return
  const { power = 0, trap, summon = [], might, releaseRule } = skill
  if (power > 0 || trap || skill.marks) caster.buffs.unveil()
  caster.dir = directionTo(caster, aim.target ?? aim, caster.dir)
  const from = { x: caster.x, y: caster.y }
  // A rush moves the caster at once, while the client still shows him running. It hits only the chosen target, so it
  // doesn't matter that `from` is where he started.
  if (isRush(skill)) caster.shift(aim)

  // some skills take effect where they are aimed, the others around the caster
  const place = releaseRule ? aim : { ...aim, ...from }
  const pullsTo = skill.gathers ? place : from
  deal(caster, whomItHits(caster, skill, place), { ...skill, to: pullsTo }, caster, {
    skillId: skill.realId,
    angle: caster.dir,
    targetX: aim.x,
    targetY: aim.y,
  })
  const trapRow = trap && findRow('TrapCfg', trap)
  if (trapRow) region.put(new Trap(trapRow, skill, caster), place)
  markGround(caster, skill, aim)
  // summoned creatures appear around the caster, on every second cell
  for (const [monster, count] of summon)
    for (let i = 0; i < count; i++) region.spawn(monster, next(caster, caster.dir + i * 2 + 1), caster, might)
}
