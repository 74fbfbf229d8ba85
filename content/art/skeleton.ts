// The skeleton of people. A pose only says where hands, feet and a few other points are; the bones follow. Units: a
// figure is about 1.4 high, looks along +z and has its right hand at -x. glsl/skeleton.glsl is the shader's part.
import type { Uniforms } from './studio/easel'

/** A place or a direction [x, y, z], or a rotation [nod, turn, tip] in radians. */
export type V3 = readonly [number, number, number]

const add = (a: V3, b: V3): V3 => [a[0] + b[0], a[1] + b[1], a[2] + b[2]]
const sub = (a: V3, b: V3): V3 => [a[0] - b[0], a[1] - b[1], a[2] - b[2]]
const scale = (a: V3, k: number): V3 => [a[0] * k, a[1] * k, a[2] * k]
const dot = (a: V3, b: V3) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2]
const unit = (a: V3): V3 => scale(a, 1 / (Math.hypot(...a) || 1))
const cross = (a: V3, b: V3): V3 => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
]

/** The columns of a rotation matrix. */
type Axes = readonly [V3, V3, V3]
/** A rotation by three angles in radians: nod (forward), turn (to the left), tip (over the left side). */
export function axes([nod, turn, tip]: V3): Axes {
  const rotate = ([x, y, z]: V3): V3 => {
    const [cz, sz] = [Math.cos(-tip), Math.sin(-tip)]
    const [x1, y1] = [x * cz - y * sz, x * sz + y * cz]
    const [cx, sx] = [Math.cos(nod), Math.sin(nod)]
    const [y2, z2] = [y1 * cx - z * sx, y1 * sx + z * cx]
    const [cy, sy] = [Math.cos(turn), Math.sin(turn)]
    return [x1 * cy + z2 * sy, y2, -x1 * sy + z2 * cy]
  }
  return [rotate([1, 0, 0]), rotate([0, 1, 0]), rotate([0, 0, 1])]
}
const apply = (m: Axes, v: V3): V3 => add(add(scale(m[0], v[0]), scale(m[1], v[1])), scale(m[2], v[2]))

/** A pose. Its places and directions are [x, y, z], its rotations [nod, turn, tip]. */
export interface Pose {
  /** How far the hips move from their usual place. */
  hip: V3
  /** Rotation of the upper body. */
  spine: V3
  /** Rotation of the head, added to about half of that of the upper body. */
  head: V3
  /** Place of the right hand while the upper body is upright; the hand moves along when that turns. */
  right: V3
  /** Place of the left hand while the upper body is upright; the hand moves along when that turns. */
  left: V3
  /** Direction of the blade while the upper body is upright; it turns with that. */
  blade: V3
  /** Place of the right ankle. */
  footR: V3
  /** Place of the left ankle. */
  footL: V3
  /** How far the right and the left toes point down, in radians. */
  toes: readonly [right: number, left: number]
  /** The direction in which loose cloth drifts. */
  sway: V3
  /** The angle by which wings are spread back, in radians. */
  flap: readonly [number]
  /** Rotation of the whole figure. */
  root: V3
  /** Place of the whole figure. */
  rootAt: V3
  /** The ripple of cloth, which repeats from 0 to 1. */
  phase: readonly [number]
  /** Eyes: 0 open, 1 squeezed in pain, 2 closed. */
  eyes: readonly [number]
}

/** Standing at ease. */
export const rest: Pose = {
  hip: [0, 0, 0],
  spine: [0, 0, 0],
  head: [0, 0, 0],
  right: [-0.27, 0.47, 0.1],
  left: [0.265, 0.45, 0.05],
  blade: [-0.45, 0.82, 0.25],
  footR: [-0.085, 0.055, 0.02],
  footL: [0.085, 0.055, -0.02],
  toes: [0, 0],
  sway: [0, 0, 0],
  flap: [0],
  root: [0, 0, 0],
  rootAt: [0, 0, 0],
  phase: [0],
  eyes: [0],
}

/** A pose from its parts; everything left out is as in `rest`. */
export const pose = (...parts: Partial<Pose>[]): Pose => Object.assign({}, rest, ...parts)

/** A pose between two others, at a share from 0 to 1. */
function blend(a: Pose, b: Pose, t: number): Pose {
  const blended: Record<string, readonly number[]> = {}
  for (const key of Object.keys(rest) as (keyof Pose)[])
    blended[key] = a[key].map((value, i) => value + ((b[key][i] ?? 0) - value) * t)
  // eyes are open or closed, and nothing between
  blended.eyes = t < 0.5 ? a.eyes : b.eyes
  return blended as unknown as Pose
}

/** A move through several poses, each with its time from 0 to 1. */
export function along(keys: [number, Pose][]): (t: number) => Pose {
  return t => {
    const next = keys.findIndex(([at]) => at >= t)
    const to = keys[next < 0 ? keys.length - 1 : next]
    const from = keys[next < 0 ? keys.length - 1 : Math.max(0, next - 1)]
    if (!from || !to) return rest
    const [start, startPose] = from
    const [end, endPose] = to
    const share = end > start ? (t - start) / (end - start) : 1
    // a smooth step, so that each pose is reached and left slowly
    return blend(startPose, endPose, share * share * (3 - 2 * share))
  }
}

/** The waist of a figure that stands upright. */
const WAIST: V3 = [0, 0.46, 0]

/** The elbow or knee between two ends of a limb, whose halves have this length; it bends in the direction `toward`. */
function bend(from: V3, to: V3, length: number, toward: V3): V3 {
  const limb = sub(to, from)
  const distance = Math.hypot(...limb)
  const axis = unit(limb)
  const out = unit(sub(toward, scale(axis, dot(toward, axis))))
  const lift = Math.sqrt(Math.max(0, length * length - (distance * distance) / 4))
  return add(add(from, scale(limb, 0.5)), scale(out, lift))
}

/**
 * A pose as the shader's inputs. `lift` is the angle by which the head is tipped back, so that the face is visible from
 * above.
 */
export function bones(p: Pose, lift = 0): Uniforms {
  const waist = add(WAIST, p.hip)
  const spine = axes(p.spine)
  const chest = (v: V3) => add(waist, apply(spine, sub(v, WAIST)))
  // the head follows the upper body only about half, so that the eyes stay ahead
  const nod = p.spine[0] * 0.45 + p.head[0] - lift
  const head = axes([nod, p.spine[1] * 0.5 + p.head[1], p.spine[2] * 0.5 + p.head[2]])
  // the middle of the head, above the neck
  const headAt = add(chest([0, 0.8, 0]), apply(head, [0, 0.25, 0]))
  const arms: V3[] = []
  const legs: V3[] = []
  for (const [side, hand, foot] of [
    [-1, p.right, p.footR],
    [1, p.left, p.footL],
  ] as const) {
    const shoulder: V3 = [side * 0.145, 0.7, 0]
    arms.push(chest(shoulder), chest(bend(shoulder, hand, 0.185, [side * 0.7, -0.45, -0.6])), chest(hand))
    const hip = add([side * 0.068, 0.38, 0], p.hip)
    legs.push(hip, bend(hip, foot, 0.18, [side * 0.15, 0, 1]), foot)
  }
  const blade = unit(apply(spine, p.blade))
  // the flat side of the blade faces ahead
  const across = unit(cross(blade, apply(spine, [0.25, 0.15, 1])))
  return {
    uWaist: waist,
    uSpine: spine.flat(),
    uHead: head.flat(),
    uHeadAt: headAt,
    uArms: arms.flat(),
    uLegs: legs.flat(),
    uGrip: [across, blade, cross(across, blade)].flat(),
    uSway: p.sway,
    uToes: p.toes,
    // how far apart the feet are, which widens skirts
    uStride: Math.min(1, Math.abs(p.footR[2] - p.footL[2]) * 1.6),
    uFlap: p.flap,
    uPhase: p.phase,
    uEyes: p.eyes,
    uRoot: axes(p.root).flat(),
    uRootAt: p.rootAt,
  }
}
