// How people move. Each move gives the pose at a time from 0 to 1; skeleton.ts explains the fields of a pose.
import { ActionType } from '../../src/world/figures/CritterConst'
import { along, type Pose, pose, type V3 } from './skeleton'

const { sin, cos, PI, max, abs } = Math

/**
 * How far a breath is drawn, from 0 to 1. The second half is the first one backwards, so that both share their
 * pictures.
 */
const breath = (t: number) => (1 - cos(2 * PI * t)) / 2

const stand = (t: number): Pose => {
  const b = breath(t)
  return pose({
    hip: [0, -0.012 * b, 0],
    spine: [0.02 * b, 0, 0],
    head: [0.02 * b, 0, 0],
    right: [-0.27, 0.47 - 0.012 * b, 0.1],
    left: [0.265, 0.45 - 0.012 * b, 0.05 + 0.01 * b],
    sway: [0.004, 0, -0.02 * b],
    flap: [0.16 * b],
  })
}

/** Standing ready to fight: low, one foot ahead, the blade forward. */
const ready: Partial<Pose> = {
  hip: [0, -0.045, 0],
  spine: [0.12, 0.35, 0],
  head: [0, -0.3, 0],
  right: [-0.26, 0.56, 0.2],
  left: [0.25, 0.62, 0.16],
  blade: [-0.32, 0.84, 0.45],
  footR: [-0.13, 0.055, -0.1],
  footL: [0.12, 0.055, 0.12],
}
/** Waiting ready to fight. */
const standReady = (t: number): Pose => {
  const b = breath(t)
  return pose(ready, {
    hip: [0, -0.045 - 0.018 * b, 0],
    right: [-0.26, 0.56 + 0.012 * b, 0.2],
    left: [0.25, 0.62 - 0.012 * b, 0.16],
    sway: [0, 0, -0.03 - 0.03 * b],
    flap: [0.25 + 0.2 * b],
  })
}

interface Steps {
  /** How far the feet move forward and back from the middle. */
  reach: number
  /** How high the feet are lifted. */
  height: number
  /** How much the hips go up and down. */
  bounce: number
}

/** The right (-1) or left (1) foot during a step: on the ground it slides back, in the air it swings forward. */
function foot(t: number, side: -1 | 1, { reach, height }: Steps): { at: V3; toe: number } {
  // the left foot is half a round behind the right one
  const angle = 2 * PI * (t + (side > 0 ? 0.5 : 0))
  const lift = max(0, cos(angle))
  return {
    at: [side * 0.075, 0.055 + height * lift, reach * sin(angle)],
    // the heel rises first: the toe points down while the foot leaves the ground, most of all in a run
    toe: 0.9 * max(0, -sin(angle + 0.5)) * (0.3 + lift) * (height * 9),
  }
}

/** A walk or run; `upperBody` gives the rest of the pose, from the time and the swing of the arms (-1 to 1). */
const stepping = (steps: Steps, upperBody: (t: number, swing: number) => Partial<Pose>) => (t: number) => {
  const right = foot(t, -1, steps)
  const left = foot(t, 1, steps)
  const swing = sin(2 * PI * t)
  return pose({
    hip: [0, steps.bounce * (abs(sin(2 * PI * t + 0.9)) - 0.6), 0],
    footR: right.at,
    footL: left.at,
    toes: [right.toe, left.toe],
    phase: [t],
    ...upperBody(t, swing),
  })
}

const walk = stepping({ reach: 0.135, height: 0.065, bounce: 0.03 }, (t, swing) => ({
  spine: [0.07, 0.13 * swing, 0],
  head: [-0.03, -0.06 * swing, 0],
  right: [-0.275, 0.48, 0.09 - 0.11 * swing],
  left: [0.27, 0.47, 0.05 + 0.15 * swing],
  blade: [-0.45, 0.82, 0.2 - 0.1 * swing],
  sway: [0.012 * swing, 0, -0.07 - 0.015 * cos(4 * PI * t)],
  flap: [0.16 + 0.16 * sin(2 * PI * t)],
}))

const run = stepping({ reach: 0.2, height: 0.13, bounce: 0.055 }, (t, swing) => ({
  spine: [0.3, 0.18 * swing, 0],
  head: [-0.12, -0.1 * swing, 0],
  right: [-0.31, 0.53, -0.14 + 0.05 * swing],
  left: [0.24, 0.56, 0.08 + 0.2 * swing],
  blade: [-0.5, 0.3, -0.85],
  sway: [0.02 * swing, 0.015, -0.15 - 0.025 * cos(4 * PI * t)],
  flap: [0.35 + 0.25 * sin(2 * PI * t)],
}))

/** A blow: the blade is raised over the shoulder, and cuts down to the left. */
const attack = along([
  [0, pose(ready, { right: [-0.27, 0.8, 0.02], blade: [-0.3, 0.8, -0.25], spine: [0, -0.1, 0] })],
  [
    0.2,
    pose(ready, {
      hip: [0, -0.02, -0.03],
      spine: [-0.1, -0.55, 0],
      head: [0, 0.35, 0],
      right: [-0.25, 1.02, -0.1],
      left: [0.22, 0.66, 0.24],
      blade: [-0.35, 0.62, -0.72],
      sway: [0, 0, 0.04],
      flap: [0.6],
    }),
  ],
  [
    0.45,
    pose(ready, {
      hip: [0, -0.07, 0.07],
      spine: [0.24, 0.25, 0],
      head: [-0.08, -0.1, 0],
      right: [-0.06, 0.78, 0.36],
      left: [0.28, 0.5, -0.08],
      blade: [-0.35, 0.55, 0.75],
      footL: [0.11, 0.055, 0.2],
      footR: [-0.13, 0.055, -0.16],
      toes: [0.5, 0],
      sway: [0.03, 0, -0.12],
      flap: [-0.1],
    }),
  ],
  [
    0.65,
    pose(ready, {
      hip: [0, -0.09, 0.09],
      spine: [0.32, 0.75, 0],
      head: [-0.12, -0.5, 0],
      right: [0.06, 0.5, 0.34],
      left: [0.3, 0.52, -0.14],
      blade: [0.72, -0.18, 0.68],
      footL: [0.11, 0.055, 0.2],
      footR: [-0.13, 0.055, -0.18],
      toes: [0.6, 0],
      sway: [0.06, 0, -0.1],
      flap: [0],
    }),
  ],
  [
    1,
    pose(ready, {
      hip: [0, -0.06, 0.05],
      spine: [0.2, 0.6, 0],
      head: [-0.05, -0.4, 0],
      right: [-0.08, 0.5, 0.32],
      blade: [0.55, 0.15, 0.8],
      footL: [0.11, 0.055, 0.17],
      footR: [-0.13, 0.055, -0.13],
      toes: [0.3, 0],
      sway: [0.02, 0, -0.05],
      flap: [0.2],
    }),
  ],
])

/** Casting a spell: power gathers between the raised hands and is thrown forward. */
const cast = along([
  [0, pose(ready, { right: [-0.24, 0.7, 0.2], left: [0.2, 0.72, 0.22], blade: [0, 0.95, 0.3] })],
  [
    0.35,
    pose({
      hip: [0, 0.02, -0.02],
      spine: [-0.14, 0, 0],
      head: [-0.12, 0, 0],
      right: [-0.27, 1.0, 0.06],
      left: [0.27, 1.0, 0.06],
      blade: [0.12, 1, 0.1],
      footR: [-0.1, 0.055, -0.05],
      footL: [0.1, 0.055, 0.06],
      toes: [0.2, 0],
      sway: [0, 0.03, 0.02],
      flap: [0.7],
    }),
  ],
  [
    0.62,
    pose(ready, {
      hip: [0, -0.06, 0.06],
      spine: [0.26, 0.1, 0],
      head: [-0.14, -0.05, 0],
      right: [-0.15, 0.74, 0.34],
      left: [0.1, 0.74, 0.37],
      blade: [-0.2, 0.86, 0.45],
      footL: [0.1, 0.055, 0.17],
      footR: [-0.12, 0.055, -0.14],
      toes: [0.5, 0],
      sway: [0, 0, -0.13],
      flap: [-0.15],
    }),
  ],
  [
    1,
    pose(ready, {
      hip: [0, -0.05, 0.04],
      spine: [0.2, 0.12, 0],
      head: [-0.1, -0.08, 0],
      right: [-0.17, 0.7, 0.32],
      left: [0.12, 0.72, 0.35],
      blade: [-0.22, 0.88, 0.4],
      footL: [0.1, 0.055, 0.15],
      footR: [-0.12, 0.055, -0.12],
      toes: [0.4, 0],
      sway: [0, 0, -0.06],
      flap: [0.15],
    }),
  ],
])

/** Gathering something: bent over it, the left hand moves in a small circle. Long spells have the same pose. */
const prepare = (t: number): Pose =>
  pose({
    hip: [0, -0.12, -0.02],
    spine: [0.42, 0.1, 0],
    head: [-0.05, 0, 0],
    right: [-0.26, 0.56, 0.1],
    left: [0.12 + 0.03 * sin(2 * PI * t), 0.6 + 0.03 * cos(2 * PI * t), 0.32],
    blade: [-0.5, 0.75, -0.2],
    footR: [-0.1, 0.055, -0.14],
    footL: [0.1, 0.055, 0.12],
    toes: [0.7, 0],
    sway: [0, 0, -0.03],
    flap: [0.2],
  })

/** The moment of being hit. */
const struck = pose({
  hip: [0, -0.03, -0.07],
  spine: [-0.3, -0.25, 0.08],
  head: [0.2, 0.1, 0.12],
  right: [-0.34, 0.66, 0.12],
  left: [0.34, 0.7, 0.14],
  blade: [-0.5, 0.55, 0.65],
  footR: [-0.12, 0.055, 0.06],
  footL: [0.12, 0.055, -0.12],
  sway: [0, 0, 0.09],
  flap: [0.6],
  eyes: [1],
})
const hurt = along([
  [0, struck],
  [1, pose(struck, { hip: [0, -0.04, -0.03], spine: [-0.08, -0.1, 0.04], sway: [0, 0, 0.02], flap: [0.3] })],
])

/** Lying on the back, with closed eyes. */
const lying: Partial<Pose> = {
  root: [-1.38, 0, 0],
  rootAt: [0, 0.1, 0.42],
  right: [-0.36, 0.62, 0.02],
  left: [0.36, 0.66, 0.02],
  blade: [-0.9, 0.42, -0.05],
  footR: [-0.11, 0.07, 0.03],
  footL: [0.12, 0.07, -0.02],
  toes: [0.5, 0.5],
  eyes: [2],
}
const die = along([
  [0, struck],
  [
    0.35,
    pose(struck, {
      hip: [0, -0.13, -0.06],
      root: [-0.35, 0, 0.1],
      rootAt: [0, 0, 0.08],
      spine: [-0.1, 0, 0],
      sway: [0, 0, 0.1],
    }),
  ],
  [0.75, pose(lying, { root: [-1.2, 0, 0.06], rootAt: [0, 0.1, 0.38], sway: [0, 0.05, 0.1] })],
  [1, pose(lying)],
])

/**
 * The directions to which dying figures turn, for each of the five that are drawn, from the back (0) to the front (4):
 * so a fallen figure is seen from the side, and not only from its feet.
 */
const fallen = [1, 1.4, 2, 2.6, 3]

export interface PeopleMove {
  frames: number
  at: (t: number) => Pose
  /** Whether the move repeats. */
  loop?: boolean
  /** The direction that the figure faces at the end of the move, for each direction at its start. */
  endFacing?: readonly number[]
}

/** The moves of people by the number of the action. */
export const moves = {
  [ActionType.Stand]: { frames: 8, at: stand, loop: true },
  [ActionType.WALK]: { frames: 8, at: walk, loop: true },
  [ActionType.RUN]: { frames: 8, at: run, loop: true },
  [ActionType.PREPARE]: { frames: 4, at: prepare, loop: true },
  [ActionType.HURTED]: { frames: 2, at: hurt },
  [ActionType.DIE]: { frames: 6, at: die, endFacing: fallen },
  [ActionType.ATTACK]: { frames: 6, at: attack },
  [ActionType.ATTACK1]: { frames: 6, at: cast },
  [ActionType.DAIJI]: { frames: 8, at: standReady, loop: true },
  // these actions look like some of the ones above, whose pictures they share
  [ActionType.YINCHANG]: { frames: 4, at: prepare, loop: true },
  [ActionType.ATTACK2]: { frames: 6, at: cast },
  [ActionType.ATTACK4]: { frames: 6, at: attack },
} satisfies Record<number, PeopleMove>
