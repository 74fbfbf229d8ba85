// The people's skeleton: poses are written as a few handles, bones follow. Units: a figure is about 1.4 high,
// looks along +z and has its right hand at -x. The shader's side of it is glsl/skeleton.glsl.
import type { Uniforms } from './studio/easel'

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

/** Columns of a rotation: nod (forward), turn (to the left), tip (over the left side). */
type Axes = readonly [V3, V3, V3]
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

/** What a pose says; everything left out stays as in `rest`. */
export interface Pose {
  /** The hips move by this. */
  hip: V3
  /** Upper body and head: nod, turn, tip. */
  spine: V3
  head: V3
  /** Hands, as if the upper body stood upright; the blade's direction likewise. */
  right: V3
  left: V3
  blade: V3
  /** Ankles, and how far each toe points down. */
  footR: V3
  footL: V3
  toes: readonly [number, number]
  /** Where loose cloth drifts. */
  sway: V3
  /** Wings: spread back by this angle. */
  flap: readonly [number]
  /** The whole figure: nod, turn, tip, and its place. */
  root: V3
  rootAt: V3
  /** Cloth ripples once from 0 to 1. */
  phase: readonly [number]
  /** 0 open, 1 hurt, 2 asleep: not blended. */
  eyes: readonly [number]
}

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

export const pose = (...parts: Partial<Pose>[]): Pose => Object.assign({}, rest, ...parts)

function blend(a: Pose, b: Pose, t: number): Pose {
  const out: Record<string, number[]> = {}
  for (const key of Object.keys(rest) as (keyof Pose)[])
    out[key] = a[key].map((value, i) =>
      key === 'eyes' ? (t < 0.5 ? value : (b[key][i] ?? 0)) : value + ((b[key][i] ?? 0) - value) * t,
    )
  return out as unknown as Pose
}

/** Poses along a time from 0 to 1, eased between. */
export function along(keys: [number, Pose][]): (t: number) => Pose {
  return t => {
    const next = keys.findIndex(([at]) => at >= t)
    const b = keys[next < 0 ? keys.length - 1 : next]
    const a = keys[next < 0 ? keys.length - 1 : Math.max(0, next - 1)]
    if (!a || !b) return rest
    const k = b[0] > a[0] ? (t - a[0]) / (b[0] - a[0]) : 1
    return blend(a[1], b[1], k * k * (3 - 2 * k))
  }
}

const WAIST: V3 = [0, 0.46, 0]

/** The joint between two ends of a limb, bent toward `toward`. */
function bend(a: V3, c: V3, length: number, toward: V3): V3 {
  const way = sub(c, a)
  const far = Math.hypot(...way)
  const along = unit(way)
  const out = unit(sub(toward, scale(along, dot(toward, along))))
  const lift = Math.sqrt(Math.max(0, length * length - (far * far) / 4))
  return add(add(a, scale(way, 0.5)), scale(out, lift))
}

/** What the shader reads. `lift` tips the head back, so that a camera above sees the face. */
export function bones(p: Pose, lift = 0): Uniforms {
  const waist = add(WAIST, p.hip)
  const spine = axes(p.spine)
  const chest = (v: V3) => add(waist, apply(spine, sub(v, WAIST)))
  const nod = p.spine[0] * 0.45 + p.head[0] - lift
  const head = axes([nod, p.spine[1] * 0.5 + p.head[1], p.spine[2] * 0.5 + p.head[2]])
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
    uStride: Math.min(1, Math.abs(p.footR[2] - p.footL[2]) * 1.6),
    uFlap: p.flap,
    uPhase: p.phase,
    uEyes: p.eyes,
    uRoot: axes(p.root).flat(),
    uRootAt: p.rootAt,
  }
}
