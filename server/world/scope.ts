// The targets of a skill. The client sends a list of targets by the same rules, but the server decides.
import type { ScopePars, SkillRow } from '../../src/combat/tables'
import { type Cell, distance, steps, wrapped } from './cells'
import { Fighter } from './Fighter'
import { isFriend, mayHarm } from './relations'

/** Where a skill is aimed: the cell where it takes effect, and the chosen target. */
export interface Aim extends Cell {
  target?: Fighter | undefined
  /** The ids of the targets that the client saw there, those to hit first at the beginning. */
  seenThere?: readonly string[]
}

/** Cells by which a moving player may be away from where the client saw him. */
const BLUR = 1

/** The fighters whom a skill hits. */
export function whomItHits(caster: Fighter, skill: SkillRow, aim: Aim): Fighter[] {
  const { mainAttrScope: scope, mainAttrScopePars: pars } = skill
  const { target, seenThere = [] } = aim
  const isTarget = target && !target.isDead && mayHarm(caster, target)
  // T1: the caster; T2: enemies in the shape; T3: the chosen target; T7: the caster, and friends in the shape
  if (scope === 'T1') return [caster]
  if (scope === 'T3') return isTarget ? [target] : []
  if (!scope || !pars) return []
  if (scope === 'T7') {
    const around = inShape(caster, pars, aim).filter(other => isFriend(caster, other))
    return [caster, ...around]
  }

  const rank = (other: Fighter) => {
    if (other === target) return -1
    const place = seenThere.indexOf(other.id)
    return place < 0 ? seenThere.length : place
  }
  const hit = inShape(caster, pars, aim, seenThere).filter(other => mayHarm(caster, other))
  // the chosen target is hit even outside of the shape, while it is within the skill's range
  if (isTarget && !hit.includes(target) && distance(caster, target) <= skill.distance + BLUR) hit.push(target)
  const [maxCount] = pars[4]
  return hit
    .sort((a, b) => rank(a) - rank(b) || distance(aim, a) - distance(aim, b))
    .slice(0, maxCount || hit.length)
}

/** Whether a shape at a place, facing a direction, comes within `blur` cells of a cell. */
export function covers(
  [, [shape], [length, width]]: ScopePars,
  origin: Cell,
  dir: number,
  cell: Cell,
  blur = 0,
): boolean {
  const [stepX, stepY] = steps[wrapped(dir)] ?? [0, 0]
  const [dx, dy] = [cell.x - origin.x, cell.y - origin.y]
  const far = distance(origin, cell)
  // a full square around the place, or a hollow one
  if (shape === 'yx') return far <= length + blur
  if (shape === 'hx') return far <= length + blur && far > width - blur
  // columns and rows by which the cell lies ahead; a direction that isn't diagonal has only one of the two
  const [aheadX, aheadY] = [dx * stepX, dy * stepY]
  if (Math.min(aheadX, aheadY) < -blur || Math.max(aheadX, aheadY) > length + blur) return false
  const sideways = Math.abs(dx * stepY - dy * stepX)
  if (shape === 'jx') return sideways - blur < Math.ceil(width / 2)
  // a quarter circle becomes wider with each cell ahead
  return sideways - blur <= aheadX + aheadY
}

/** The living fighters in a shape. Those whom the client saw there also count one cell outside of it. */
export function inShape(
  caster: Fighter,
  pars: ScopePars,
  origin: Cell,
  seenThere: readonly string[] = [],
  dir = caster.dir,
): Fighter[] {
  const isInside = (other: Fighter) =>
    covers(pars, origin, dir, other, seenThere.includes(other.id) ? BLUR : 0)
  // a band may be wider than it is long
  const reach = Math.max(...pars[2]) + BLUR
  const around = caster.region?.near(origin, { x: reach, y: reach }) ?? []
  return around.filter(
    other => other instanceof Fighter && other !== caster && !other.isDead && isInside(other),
  ) as Fighter[]
}
