// The moves of monsters, and special ones for those with a human skeleton: hopping, floating, shooting, standing still.
import { ActionType } from '../../src/world/figures/CritterConst'
import { moving } from './heroes'
import { moves, type PeopleMove } from './moves'
import type { Move, Recipe } from './recipe'
import { type Pose, pose } from './skeleton'
import type { Uniforms } from './studio/easel'

const { sin, PI } = Math

/**
 * Adds the actions for which monsters have no pictures of their own: they run as they walk, have only one attack, and
 * stand ready to fight as they always stand.
 */
export const withSharedMoves = (drawn: Record<number, Move | undefined>): Record<number, Move> => {
  const attack = drawn[ActionType.ATTACK]
  const all = {
    ...drawn,
    [ActionType.RUN]: drawn[ActionType.WALK],
    [ActionType.ATTACK1]: attack,
    [ActionType.ATTACK2]: attack,
    [ActionType.DAIJI]: drawn[ActionType.Stand],
  }
  return Object.fromEntries(
    Object.entries(all).filter((entry): entry is [string, Move] => entry[1] !== undefined),
  )
}

/** The moves of a monster: its special ones, and those of people for all other actions. */
export const acting = (paints: Uniforms, special: Record<number, PeopleMove>) => {
  const all = moving(paints, { ...moves, ...special })
  return withSharedMoves({
    [ActionType.Stand]: all[ActionType.Stand],
    [ActionType.WALK]: all[ActionType.WALK],
    [ActionType.HURTED]: all[ActionType.HURTED],
    [ActionType.DIE]: all[ActionType.DIE],
    [ActionType.ATTACK]: all[ActionType.ATTACK],
  })
}

/** The pose of a hopping corpse: stiff arms stretched forward, both feet together. */
const stiff: Partial<Pose> = {
  right: [-0.13, 0.73, 0.36],
  left: [0.13, 0.73, 0.36],
  blade: [0, 0, 1],
  footR: [-0.07, 0.055, 0],
  footL: [0.07, 0.055, 0],
}
/** Moves in hops. */
export const hops: Record<number, PeopleMove> = {
  [ActionType.Stand]: {
    frames: 8,
    loop: true,
    at: t => pose(stiff, { spine: [0, 0, 0.05 * sin(2 * PI * t)], head: [0, 0, 0.06 * sin(2 * PI * t)] }),
  },
  [ActionType.WALK]: {
    frames: 8,
    loop: true,
    at: t => {
      // the first half of the time in the air, the second on the ground
      const air = Math.max(0, sin(2 * PI * t))
      const landed = Math.max(0, -sin(2 * PI * t))
      return pose(stiff, {
        rootAt: [0, 0.2 * air, 0],
        hip: [0, -0.07 * landed, 0],
        spine: [0.06 + 0.1 * landed, 0, 0],
        toes: [0.7 * air, 0.7 * air],
        sway: [0, 0.05 * air, -0.06],
        phase: [t],
      })
    },
  },
  [ActionType.ATTACK]: {
    frames: 6,
    at: t => {
      // the arms rise for a third of the time, then they strike
      const up = t < 0.35 ? t / 0.35 : Math.max(0, 1 - (t - 0.35) * 4)
      const down = t < 0.35 ? 0 : sin(Math.min(1, (t - 0.35) * 2.2) * PI * 0.75)
      return pose(stiff, {
        hip: [0, 0, 0.1 * down],
        spine: [0.35 * down - 0.2 * up, 0, 0],
        right: [-0.13, 0.73 + 0.25 * up - 0.1 * down, 0.36 - 0.1 * up],
        left: [0.13, 0.73 + 0.25 * up - 0.1 * down, 0.36 - 0.1 * up],
        sway: [0, 0, -0.1 * down],
      })
    },
  },
}

/** The pose of a ghost: in the air, with drooping hands. */
const adrift = (t: number, changes: Partial<Pose> = {}) =>
  pose({
    rootAt: [0, 0.05 + 0.03 * sin(2 * PI * t), 0],
    right: [-0.22, 0.66, 0.27],
    left: [0.22, 0.64, 0.26],
    blade: [-0.45, 0.82, 0.2],
    sway: [0.012 * sin(2 * PI * t), 0, -0.02],
    flap: [0.25 + 0.3 * sin(2 * PI * t)],
    phase: [t],
    ...changes,
  })
/** The poses of casting a spell. */
const cast = moves[ActionType.ATTACK1].at
/** Moves through the air, and casts a spell as its attack. */
export const floats: Record<number, PeopleMove> = {
  [ActionType.Stand]: { frames: 6, loop: true, at: adrift },
  [ActionType.WALK]: {
    frames: 6,
    loop: true,
    at: t => adrift(t, { root: [0.24, 0, 0], sway: [0.015 * sin(2 * PI * t), 0, -0.12] }),
  },
  [ActionType.ATTACK]: { frames: 6, at: t => ({ ...cast(t), rootAt: [0, 0.05, 0], phase: [t] }) },
}

/** The pose with a crossbow that points ahead. */
const aiming: Partial<Pose> = { right: [-0.13, 0.58, 0.2], left: [0.07, 0.6, 0.33], blade: [0.12, 0.3, 1] }
/** The same moves with the arms in another pose. */
const withArms = (list: Record<number, PeopleMove>, arms: Partial<Pose>): Record<number, PeopleMove> =>
  Object.fromEntries(
    Object.entries(list).map(([action, move]) => [
      action,
      { ...move, at: (t: number) => ({ ...move.at(t), ...arms }) },
    ]),
  )
/** Walks with a crossbow; to attack, it raises the crossbow and shoots. */
export const shoots: Record<number, PeopleMove> = {
  ...withArms(
    { [ActionType.Stand]: moves[ActionType.DAIJI], [ActionType.WALK]: moves[ActionType.WALK] },
    aiming,
  ),
  [ActionType.ATTACK]: {
    frames: 6,
    at: t => {
      const up = Math.min(1, t * 2.5)
      // the recoil, which begins with the shot
      const recoil = t < 0.55 ? 0 : 1 - (t - 0.55) * 2
      return pose({
        hip: [0, -0.04, -0.05 * recoil],
        spine: [0.08 - 0.2 * recoil, 0.15, 0],
        head: [0, -0.1, 0],
        right: [-0.13, 0.58 + 0.16 * up + 0.05 * recoil, 0.2 - 0.05 * recoil],
        left: [0.05, 0.6 + 0.14 * up + 0.06 * recoil, 0.35 - 0.05 * recoil],
        blade: [0.05, 0.3 - 0.28 * up + 0.3 * recoil, 1],
        footR: [-0.12, 0.055, -0.14],
        footL: [0.11, 0.055, 0.14],
        sway: [0, 0, 0.05 * recoil],
      })
    },
  },
}

/** Stands as if ready to fight. */
export const watchful = { [ActionType.Stand]: moves[ActionType.DAIJI] }

/** Doesn't walk: the moves of a plant. */
export const rooted = {
  [ActionType.Stand]: moves[ActionType.DAIJI],
  [ActionType.WALK]: moves[ActionType.DAIJI],
}

/** The pose with a parasol on the shoulder. */
const strolling: Partial<Pose> = { right: [-0.24, 0.6, 0.1], blade: [-0.2, 0.55, -0.8] }
/** Walks with a parasol, and casts a spell as its attack. */
export const strolls: Record<number, PeopleMove> = {
  ...withArms(
    { [ActionType.Stand]: moves[ActionType.Stand], [ActionType.WALK]: moves[ActionType.WALK] },
    strolling,
  ),
  [ActionType.ATTACK]: { frames: 6, at: cast },
}

/**
 * How far a flat figure is turned in the directions 0 (the back) to 3, in eighths of a circle. The front (4) isn't
 * turned, and the other directions are mirror images.
 */
const EDGE_TURNS = [0, -0.4, 0.7, 0.4]
/** The moves of a flat figure, turned a little where only its edge would be visible. */
export const flat = (list: Recipe['moves']): Recipe['moves'] =>
  Object.fromEntries(
    Object.entries(list).map(([action, move]) => [
      action,
      {
        ...move,
        at: (t: number, dir: number) => {
          const look = move.at(t, dir)
          const turn = EDGE_TURNS[dir] ?? 0
          return { ...look, uDir: Number(look.uDir) + turn }
        },
      },
    ]),
  )
