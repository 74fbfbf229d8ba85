// Rocks, crystals and stalagmites.
//
// `m` is the mesh to build on, `o` the thing's options. x grows to the right, y towards the viewer, z upward, in pixels.
// The methods of the mesh (see Mesh.ts) have these columns:
//   paint(material, colour, brightness) for all that follows    at(x, y, z, turn, size, what to build there)
//   box(x, y, z, x, y, z, bevel)       tube(points, radii, sides)       turned(x, y, z, [radius, height, ...], sides)
//   lump(middle, radii)                quad(four corners)               sheet(columns, rows, (u, v) => point, pattern)
// `w`, `d` and `l` are half a width, depth and length, `h` a height, `r` a radius, `s` a side (1 or -1), `a` an angle.
import { hills } from '../../random'
import { type Mesh, unit, type V3 } from '../Mesh'

/** Three weathered rocks that lean together. */
export function rock(
  m: Mesh,
  o: {
    color?: string
    /** Their height, as a multiple of the usual one. */
    tall?: number
  },
): void {
  const random = m.random
  for (let i = 0; i < 3; i++) {
    // the first is the large one in the middle
    const s = i === 0 ? 44 : 18 + random() * 17
    const a = random() * Math.PI * 2
    const seed = random() * 90
    const x = i === 0 ? 0 : Math.cos(a) * 44
    const y = i === 0 ? 0 : Math.abs(Math.sin(a)) * 32
    m.paint('ROCK', o.color ?? '#a09a8b', 0.92 + random() * 0.16)
    m.lump([x, y, s * 0.3 * (o.tall ?? 1)], [s, s * 0.84, s * 0.78 * (o.tall ?? 1)], {
      shape: ([dx, dy, dz]) => {
        const k =
          hills(dx * 1.6 + seed, dy * 1.6 + dz * 1.9) * 0.62 +
          hills(dx * 3.4 + seed, dz * 3.4 + dy * 2) * 0.24
        // cut flat here and there
        return 0.62 + k * 0.7 - Math.max(0, dz - 0.62) * 0.35
      },
      detail: 12,
      rough: true,
    })
  }
}

/** Crystals that glow from within, on a dark stone. */
export function crystal(m: Mesh, o: { color?: string }): void {
  const random = m.random
  rock(m, { color: '#5c5a70', tall: 0.5 })
  for (let i = 0; i < 9; i++) {
    const a = random() * Math.PI * 2
    const lean = i === 0 ? 0.08 : 0.2 + random() * 0.5
    const h = i === 0 ? 118 : 34 + random() * 60
    const w = 6 + h * 0.085
    const dir = unit([Math.cos(a) * lean, Math.sin(a) * lean * 0.8, 1])
    const base: V3 = [Math.cos(a) * 22 * lean * 2, Math.sin(a) * 18 * lean * 2 + 4, 10]
    /** A point on the axis of the crystal, from 0 at its base to 1 at its tip. */
    const axis = (t: number): V3 => [
      base[0] + dir[0] * h * t,
      base[1] + dir[1] * h * t,
      base[2] + dir[2] * h * t,
    ]
    m.paint('CRYSTAL', o.color ?? '#58d8e8', 0.8 + random() * 0.35)
    /** The six edges of the crystal at a height, at a distance from its axis. */
    const ring = (t: number, distance: number): V3[] =>
      Array.from({ length: 6 }, (_, k) => {
        const b = (k / 6) * Math.PI * 2 + i
        const c = axis(t)
        return [c[0] + Math.cos(b) * distance, c[1] + Math.sin(b) * distance, c[2]]
      })
    const [low, high] = [ring(0, w * 0.8), ring(0.74, w)]
    const tip = axis(1)
    for (let k = 0; k < 6; k++) {
      const next = (k + 1) % 6
      m.quad(low[k] as V3, low[next] as V3, high[next] as V3, high[k] as V3)
      m.quad(high[k] as V3, high[next] as V3, tip, tip)
    }
  }
}

/** A group of stalagmites. */
export function stalagmite(m: Mesh, o: { color?: string }): void {
  const random = m.random
  for (let i = 0; i < 4; i++) {
    const h = i === 0 ? 118 : 32 + random() * 52
    const x = i === 0 ? 0 : (random() - 0.5) * 90
    const y = i === 0 ? 0 : random() * 34
    m.paint('ROCK', o.color ?? '#6e6a80')
    const w = 9 + h * 0.17
    m.turned(
      x,
      y,
      -3,
      [w * 1.25, 0, w * 0.85, h * 0.16, w * 0.62, h * 0.42, w * 0.4, h * 0.66, w * 0.2, h * 0.87, 0, h],
      9,
    )
  }
}
