// Skills that mark the ground. The marks are visible before they hit, so that players can step aside.
import { findRow } from '../../content/tables'
import type { Mark, SkillRow } from '../../src/combat/tables'
import { randomCellNear } from '../base/dice'
import { type Cell, next } from './cells'
import type { Fighter } from './Fighter'
import { Player } from './Player'
import { mayHarm } from './relations'
import type { Aim } from './scope'
import { Trap } from './Trap'

/** Cells around the caster within which players are targets. */
const FIELD = 10

/** Lays all marks of a skill, each at its time. If the caster dies or can't act any more, the rest isn't laid. */
export function markGround(caster: Fighter, skill: SkillRow, aim: Aim): void {
  const { region, dir } = caster
  for (const mark of skill.marks ?? []) {
    const layMark = () => {
      if (caster.region !== region || !caster.canStrike) return
      const trap = findRow('TrapCfg', mark.trap)
      if (trap)
        for (const cell of placesOf(mark, caster, dir, aim))
          region?.put(new Trap(trap, skill, caster, dir + (mark.turn ?? 0)), cell)
    }
    if (mark.after) region?.after(mark.after, layMark)
    else layMark()
  }
}

function placesOf({ placement, ahead = 0, turn = 0 }: Mark, caster: Fighter, dir: number, aim: Aim): Cell[] {
  const { region } = caster
  if (!region) return []
  if (placement === 'target') return [aim.target?.region === region ? aim.target : aim]
  if (placement === 'any') return [randomCellNear(region.game, caster, ahead)]
  if (placement !== 'each') return [next(caster, dir + turn, ahead)]
  const foes = region
    .near(caster, { x: FIELD, y: FIELD })
    .filter(other => other instanceof Player && mayHarm(caster, other))
  return foes.length ? foes : [aim]
}
