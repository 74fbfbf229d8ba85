// The furniture and walls of an emperor's halls, which are seen without their roofs.
//
// `m` is the mesh to build on, `o` the thing's options. x grows to the right, y towards the viewer, z upward, in pixels.
// The methods of the mesh (see Mesh.ts) have these columns:
//   paint(material, colour, brightness) for all that follows    at(x, y, z, turn, size, what to build there)
//   box(x, y, z, x, y, z, bevel)       tube(points, radii, sides)       turned(x, y, z, [radius, height, ...], sides)
//   lump(middle, radii)                quad(four corners)               sheet(columns, rows, (u, v) => point, pattern)
// `w`, `d` and `l` are half a width, depth and length, `h` a height, `r` a radius, `s` a side (1 or -1), `a` an angle.
import type { Mesh, V3 } from '../Mesh'
import { colors, lantern } from './parts'

const red = '#8e2c22'
const yellow = '#b98a35'
const jade = '#2f6a68'

/** A red wall along x under a roof of yellow tiles. */
export function palaceWall(m: Mesh, o: { length: number; height?: number }): void {
  const l = o.length / 2
  const h = o.height ?? 128
  // its foot is deep in the ground, which may be lower at the ends of the wall than in its middle
  m.paint('STONE', '#a9a697').box(-l, -22, -60, l, 22, 16, 2)
  m.paint('PLASTER', '#a13c2e').box(-l, -15, 16, l, 15, h)
  m.paint('WOOD', jade).box(-l, -18, h - 12, l, 18, h - 3, 1)
  m.paint('GOLD', colors.gold).box(-l, 18, h - 9, l, 18.8, h - 6)
  // the roof
  m.paint('TILES', yellow)
  for (const s of [1, -1])
    m.quad(
      [-l, s * 34, h - 4],
      [l, s * 34, h - 4],
      [l, 0, h + 24],
      [-l, 0, h + 24],
      [
        [0, 44],
        [o.length, 44],
        [o.length, 0],
        [0, 0],
      ],
    )
  m.paint('PLAIN', yellow, 0.7).box(-l, 33, h - 9, l, 35, h - 3)
  m.paint('STONE', '#cfc7b2').box(-l, -5, h + 20, l, 5, h + 30, 2)
  // the triangles at both ends of the roof: faces with two equal corners
  for (const s of [1, -1])
    m.paint('PLASTER', '#a13c2e').quad(
      [s * l, 34, h - 4],
      [s * l, -34, h - 4],
      [s * l, 0, h + 24],
      [s * l, 0, h + 24],
    )
}

/** A red column with gold rings, or its broken stump. */
export function column(m: Mesh, o: { broken?: boolean; height?: number }): void {
  const h = o.height ?? 190
  m.paint('STONE', colors.pale).box(-24, -24, 0, 24, 24, 8, 2)
  m.turned(0, 0, 8, [21, 0, 22, 5, 16, 13], 14)
  m.paint('WOOD', red, 1.15)
  // the broken column: a stump with splinters, and its upper part on the ground
  if (o.broken) {
    const stump = 54 + m.random() * 40
    m.turned(0, 0, 18, [13, 0, 13, stump], 14)
    for (let i = 0; i < 8; i++) {
      const a = (i / 8) * Math.PI * 2
      m.paint('BARK', '#8c6544')
      m.tube(
        [
          Math.cos(a) * 8,
          Math.sin(a) * 8,
          12 + stump,
          Math.cos(a) * 9,
          Math.sin(a) * 9,
          24 + stump + m.random() * 22,
        ],
        [5, 0.4],
        5,
      )
    }
    m.paint('WOOD', red).tube([34, 26, 12, 118, 44, 12], 12, 12)
    m.paint('GOLD', colors.gold).tube([98, 40, 12, 106, 41.5, 12], 12.8, 12)
    return
  }
  m.turned(0, 0, 18, [13, 0, 13, h - 40], 14)
  m.paint('GOLD', colors.gold)
  for (const z of [34, h - 44]) m.turned(0, 0, z, [13.8, 0, 14.4, 4, 13.8, 8], 14)
  // the capital
  m.paint('WOOD', jade).box(-22, -22, h - 24, 22, 22, h - 10, 2)
  m.paint('WOOD', '#3f8079').box(-28, -28, h - 10, 28, 28, h, 2)
  m.paint('GOLD', colors.gold).turned(0, 0, h, [14, 0, 10, 4, 0, 6], 12)
}

/** Columns in a row along x that still carry their beam, three cells apart. */
export function colonnade(m: Mesh, o: { length: number }): void {
  const count = Math.max(1, Math.round(o.length / 150))
  for (let i = 0; i <= count; i++)
    m.at(-o.length / 2 + (o.length * i) / count, 0, 0, 0, 0.9, () => column(m, {}))
  const l = o.length / 2 + 26
  m.paint('WOOD', red).box(-l, -9, 170, l, 9, 190, 2)
  m.paint('WOOD', jade).box(-l, 9, 173, l, 10, 187)
  m.paint('GOLD', colors.gold).box(-l, 10, 178, l, 10.8, 182)
  for (let i = 0; i < count; i++) lantern(m, -o.length / 2 + (o.length * (i + 0.5)) / count, 0, 170, 1.1)
}

/** A folding screen with mountains painted on it. */
export function screen(m: Mesh, o: { color?: string; broken?: boolean }): void {
  const wide = 46
  for (let i = 0; i < 4; i++) {
    const fallen = o.broken && i === 2
    const x = (i - 1.5) * wide * 0.94
    const turn = i % 2 ? 20 : -20
    m.at(x, fallen ? 30 : 0, fallen ? 4 : 0, turn, 1, () => {
      /** A point on the panel: across, up, and in front of it. A fallen panel lies on the ground. */
      const pointAt = (u: number, v: number, out: number): V3 => (fallen ? [u, v - 40, 3 + out] : [u, out, v])
      const face = (left: number, bottom: number, right: number, top: number, out: number) =>
        m.quad(
          pointAt(left, bottom, out),
          pointAt(right, bottom, out),
          pointAt(right, top, out),
          pointAt(left, top, out),
        )
      m.paint('WOOD', '#4a2419')
      face(-wide / 2, 4, wide / 2, 128, 0)
      if (!fallen) m.box(-wide / 2, -4, 0, wide / 2, 0, 128, 1)
      m.paint('CLOTH', o.color ?? '#d9c79a')
      face(-wide / 2 + 4, 26, wide / 2 - 4, 122, 1)
      // a mountain and a red seal
      m.paint('PLAIN', '#5d7f78')
      m.quad(
        pointAt(-18, 50, 1.6),
        pointAt(18, 46 + i * 4, 1.6),
        pointAt(6, 74 + (i % 2) * 12, 1.6),
        pointAt(-8, 70, 1.6),
      )
      m.paint('PLAIN', '#b5432f')
      face(4, 98, 12, 106, 1.8)
      m.paint('GOLD', colors.gold)
      face(-wide / 2 + 4, 20, wide / 2 - 4, 23, 1.4)
      if (o.broken && i % 2) {
        // a hole
        m.paint('PLAIN', '#2a1a15')
        m.quad(pointAt(-12, 62, 2), pointAt(6, 54, 2), pointAt(10, 96, 2), pointAt(-2, 88, 2))
      }
    })
  }
}

/** The emperor's throne, on steps in front of a golden panel. */
export function throne(m: Mesh, _: object): void {
  // steps with a red carpet
  for (let i = 0; i < 4; i++)
    m.paint('STONE', i % 2 ? '#cfcabb' : '#b9b5a6').box(
      -170 + i * 16,
      -78,
      i * 11,
      170 - i * 16,
      92 - i * 17,
      (i + 1) * 11,
      2,
    )
  m.paint('CLOTH', '#8a2a24')
  for (let i = 0; i < 4; i++)
    m.quad(
      [-34, 93 - i * 17, i * 11 + 11.6],
      [34, 93 - i * 17, i * 11 + 11.6],
      [34, 75 - i * 17, i * 11 + 11.6],
      [-34, 75 - i * 17, i * 11 + 11.6],
    )
  // the golden panel and the seat
  m.at(0, -14, 44, 0, 1, () => {
    m.paint('GOLD', '#a87c34').box(-104, -44, 0, 104, -36, 118, 3)
    m.paint('WOOD', red).box(-94, -36, 10, 94, -34, 108)
    m.paint('GOLD', colors.gold)
    // flowers with six petals
    for (const x of [-62, 0, 62])
      m.lump([x, -34, 72], [22, 3, 24], {
        shape: d => 1 + 0.12 * Math.sin(Math.atan2(d[2], d[0]) * 6),
        detail: 16,
      })
    m.tube([-108, -40, 112, -60, -40, 128, 0, -40, 150, 60, -40, 128, 108, -40, 112], [5, 7, 9, 7, 5], 8)
    m.paint('GOLD', '#c4933e').box(-46, -28, 0, 46, 18, 30, 3).box(-46, -30, 30, 46, -20, 92, 4)
    for (const x of [-46, 40]) m.box(x, -28, 30, x + 6, 18, 52, 2)
    m.paint('CLOTH', '#a2332a').box(-38, -20, 30, 38, 16, 38, 3)
  })
}

/** A large bronze mirror on a stand. */
export function mirror(m: Mesh, _: object): void {
  m.paint('WOOD', '#5a241a').box(-34, -14, 0, 34, 14, 9, 2)
  for (const x of [-36, 36]) m.tube([x, 0, 4, x * 1.1, 0, 70, x, 0, 112], 4, 7)
  const ring = Array.from(Array(25).keys(), (i): V3 => {
    const a = (i / 24) * Math.PI * 2
    return [Math.cos(a) * 35, 3, 72 + Math.sin(a) * 42]
  })
  m.paint('GOLD', '#b98a3c').tube(ring, 4.5, 7)
  m.paint('CRYSTAL', '#8fc7c4').lump([0, 3, 72], [33, 2, 40], { detail: 20 })
}

/** A low table with a lamp and cups, as if somebody had just left. */
export function feast(m: Mesh, o: { fallen?: boolean }): void {
  m.paint('WOOD', '#5c2a1c')
  if (o.fallen) {
    // the table lies on its side
    m.at(0, 0, 0, 24, 1, () => m.box(-48, -4, 0, 48, 4, 56, 2))
    for (const x of [-36, 36]) m.tube([x, 10, 10, x + 6, 34, 14], 4, 6)
  } else {
    m.box(-56, -30, 26, 56, 30, 33, 2)
    for (const x of [-48, 48]) for (const y of [-23, 23]) m.tube([x, y, 0, x, y, 27], 4, 6)
    m.paint('PLAIN', '#dfe6df')
    for (const [x, y] of [
      [-34, 8],
      [-18, -12],
      [24, 12],
      [38, -8],
    ] as const)
      m.turned(x, y, 33, [3, 0, 6, 4, 6.5, 6], 10)
    m.paint('GLOW', '#ffb45c').turned(0, 0, 33, [5, 0, 8, 5, 8, 18, 4, 22], 10)
  }
  // cushions around it
  for (const [x, y] of [
    [-30, 54],
    [26, 56],
    [-84, 6],
  ] as const)
    m.paint('CLOTH', '#9c3a2e').lump([x, y, 5], [20, 17, 6], { detail: 10 })
}
