// Ruins of the gods above the clouds.
//
// `m` is the mesh to build on, `o` the thing's options. x grows to the right, y towards the viewer, z upward, in pixels.
// The methods of the mesh (see Mesh.ts) have these columns:
//   paint(material, colour, brightness) for all that follows    at(x, y, z, turn, size, what to build there)
//   box(x, y, z, x, y, z, bevel)       tube(points, radii, sides)       turned(x, y, z, [radius, height, ...], sides)
//   lump(middle, radii)                quad(four corners)               sheet(columns, rows, (u, v) => point, pattern)
// `w`, `d` and `l` are half a width, depth and length, `h` a height, `r` a radius, `s` a side (1 or -1), `a` an angle.
import type { Mesh, V3 } from '../Mesh'
import { colors } from './parts'
import { roof } from './roofs'

const jade = '#dfe3da'
/** A darker jade, for plinths. */
const darkJade = '#bcc6c4'
const gilding = '#cfa653'

/**
 * A metal ring around the point `c`, in the plane of the directions `a` and `b`, whose length is about 1. `thick` is
 * the radius of its rod.
 */
function hoop(m: Mesh, c: V3, a: V3, b: V3, radius: number, thick: number): void {
  m.tube(
    Array.from({ length: 33 }, (_, i): V3 => {
      const t = (i / 32) * Math.PI * 2
      const [alongA, alongB] = [Math.cos(t) * radius, Math.sin(t) * radius]
      return [
        c[0] + a[0] * alongA + b[0] * alongB,
        c[1] + a[1] * alongA + b[1] * alongB,
        c[2] + a[2] * alongA + b[2] * alongB,
      ]
    }),
    thick,
    6,
  )
}

/** A white crane with its head up, or with its head low as if it were fishing. */
export function crane(m: Mesh, o: { low?: boolean }): void {
  // legs
  m.paint('PLAIN', '#4d4a44')
  for (const [x, y] of [
    [-3, 3],
    [4, -3],
  ] as const)
    m.tube([x, y, 0, x + 2, y, 24, x - 1, y, 46], 1.5, 5)
  // the body with its black tail
  m.paint('CLOTH', '#f6f4ee')
  m.lump([0, 0, 56], [25, 12, 13], { detail: 11 })
  m.tube([18, 0, 58, 30, 0, 50, 38, 0, 46], [9, 6, 2], 8)
  m.paint('PLAIN', '#26282c')
  for (const y of [-5, 0, 5]) m.tube([22, y, 60, 35, y * 1.3, 54, 43, y * 1.4, 42], [5, 4, 1], 6)
  // neck and head
  const head: V3 = o.low ? [-52, 6, 26] : [-30, 4, 106]
  const bend: V3 = o.low ? [-36, 4, 62] : [-33, 2, 78]
  m.paint('CLOTH', '#f6f4ee').tube([[-16, 0, 60], [-27, 1, o.low ? 72 : 66], bend, head], [8, 5.4, 4, 4], 8)
  m.lump(head, [6.4, 4.6, 5], { detail: 8 })
  m.paint('PLAIN', '#c8342a').lump([head[0], head[1], head[2] + 3.6], [4, 3.4, 2.6], { detail: 7 })
  m.paint('PLAIN', '#8a8a64').tube(
    [
      [head[0] - 5, head[1], head[2]],
      [head[0] - 22, head[1] + 2, head[2] - (o.low ? 12 : 3)],
    ],
    [2, 0.4],
    5,
  )
}

/** A column of white jade with a band of clouds; the upper part of a broken one lies beside it. */
export function jadeColumn(m: Mesh, o: { broken?: boolean }): void {
  const h = o.broken ? 110 : 260
  m.paint('STONE', darkJade).turned(0, 0, 0, [44, 0, 44, 12, 34, 16, 36, 26, 26, 34], 8, { faceted: true })
  m.paint('STONE', jade).turned(0, 0, 30, [22, 0, 20, h - 30], 14)
  m.paint('GOLD', gilding)
  for (const z of [38, ...(o.broken ? [] : [h - 26])]) m.turned(0, 0, z, [23, 0, 24, 5, 22, 8], 14)
  // clouds wind round it
  m.paint('STONE', '#f2f3ee')
  for (let i = 0; i < 16; i++) {
    const t = i / 15
    const a = t * Math.PI * (h / 60)
    m.lump([Math.cos(a) * 20, Math.sin(a) * 20, 52 + t * (h - 76)], [9, 9, 7], { detail: 6 })
  }
  if (!o.broken) {
    m.paint('STONE', darkJade).turned(0, 0, h, [22, 0, 34, 10, 36, 22, 26, 26, 0, 30], 8, { faceted: true })
    return
  }
  // splinters where it broke
  m.paint('STONE', jade)
  for (let i = 0; i < 5; i++) {
    const a = i * 1.3 + m.random()
    m.turned(
      Math.cos(a) * 9,
      Math.sin(a) * 9,
      h - 6,
      [11, 0, 8, 10 + m.random() * 16, 0, 16 + m.random() * 20],
      5,
      { faceted: true },
    )
  }
  // the upper part on the ground
  m.at(58, 30, 0, 24 + m.random() * 30, 1, () => {
    m.paint('STONE', jade).tube([-44, 0, 19, 44, 0, 19], 20, 12)
    m.lump([-44, 0, 19], [3, 19, 19], { detail: 9 }).lump([44, 0, 19], [6, 18, 18], {
      detail: 7,
      rough: true,
    })
    m.paint('GOLD', gilding).tube([26, 0, 19, 32, 0, 19], 21.4, 12)
  })
  // smaller pieces around it
  for (let i = 0; i < 4; i++)
    m.paint('STONE', jade, 0.92).lump([m.random() * 130 - 70, 34 + m.random() * 26, 5], [11, 9, 8], {
      shape: () => 0.8 + m.random() * 0.3,
      detail: 6,
      rough: true,
    })
}

/** The gate of heaven, whose right half has fallen. */
export function heavenGate(m: Mesh, o: { width: number; tiles?: string }): void {
  const w = o.width / 2
  const tiles = o.tiles ?? '#4d857c'
  /** A pillar; one that is no higher than 200 lacks its upper band of gold. */
  const pillar = (x: number, h: number) => {
    m.paint('BLOCKS', darkJade).box(x - 36, -40, 0, x + 36, 40, 34, 5)
    m.paint('STONE', jade).box(x - 25, -27, 34, x + 25, 27, h, 4)
    m.paint('GOLD', gilding).box(x - 27, -29, 52, x + 27, 29, 60, 1)
    if (h > 200) m.box(x - 27, -29, h - 24, x + 27, 29, h - 14, 1)
  }
  pillar(-w, 300)
  pillar(-w * 0.5, 330)
  pillar(w * 0.5, 236)
  pillar(w, 128)
  // the broken tops
  m.paint('STONE', jade, 0.94)
  for (const [x, h] of [
    [w * 0.5, 232],
    [w, 124],
  ] as const)
    for (let i = 0; i < 5; i++)
      m.turned(
        x - 17 + i * 8.5,
        (i % 2) * 14 - 8,
        h,
        [12, 0, 9, 8 + ((i * 7) % 17), 0, 14 + ((i * 11) % 25)],
        5,
        { faceted: true },
      )
  // the beam on the left half, with the board that has the name
  m.paint('STONE', jade).box(-w - 30, -22, 262, w * 0.12, 22, 292, 4)
  m.paint('WOOD', '#2c5f66').box(-w, 22, 268, w * 0.05, 26, 286, 1)
  m.paint('GOLD', colors.gold).box(-w, 26, 275, w * 0.05, 27, 279)
  m.paint('WOOD', '#1f3a44').box(-w * 0.42, 24, 222, w * 0.02, 30, 264, 2)
  m.paint('GOLD', colors.gold)
  for (const k of [0, 1]) m.box(-w * 0.33 + k * w * 0.16, 30, 230, -w * 0.24 + k * w * 0.16, 31.5, 256)
  m.at(-w * 0.75, 0, 0, 0, 1, () =>
    roof(m, { width: w * 0.62, depth: 60, z: 304, rise: 58, tiles, hip: 1, ridge: 0.8, over: 34 }),
  )
  // what fell
  m.at(w * 0.8, 84, 0, 18, 1, () => {
    m.paint('STONE', jade).box(-96, -18, 0, 70, 18, 30, 4)
    m.paint('GOLD', gilding).box(-98, -19, 8, -60, 19, 14, 1)
  })
  m.at(w + 60, 30, -8, -24, 1, () => m.paint('STONE', jade, 0.95).box(-34, -26, 0, 34, 26, 36, 5))
}

/** An armillary sphere: rings within rings that show how the stars move. */
export function armillary(m: Mesh, _: object): void {
  m.paint('STONE', darkJade).turned(0, 0, 0, [92, 0, 92, 10, 78, 14, 78, 26, 0, 26], 8, { faceted: true })
  // four curved feet
  m.paint('GOLD', '#a9853f')
  for (let i = 0; i < 4; i++) {
    const a = (i / 4) * Math.PI * 2 + 0.78
    const [x, y] = [Math.cos(a), Math.sin(a)]
    m.tube([x * 60, y * 60, 26, x * 66, y * 66, 56, x * 52, y * 52, 84, x * 60, y * 60, 104], [7, 6, 5, 7], 8)
    m.lump([x * 60, y * 60, 108], [9, 9, 8], { detail: 8 })
  }
  const c: V3 = [0, 0, 128]
  m.paint('GOLD', gilding)
  hoop(m, c, [1, 0, 0], [0, 1, 0], 78, 4.4)
  hoop(m, c, [1, 0, 0], [0, 0, 1], 74, 4)
  hoop(m, c, [0.5, 0.866, 0], [0, 0, 1], 70, 3.4)
  m.paint('GOLD', '#8fb8b0')
  hoop(m, c, [0.8, 0, 0.6], [0, 1, 0], 60, 3.4)
  hoop(m, c, [0.7, -0.7, 0.1], [0.1, 0.2, 0.97], 52, 2.6)
  // the star in the middle
  m.paint('GLOW', '#7fd8f0').lump(c, [17, 17, 17], { detail: 12 })
}

/** A zither on its stand, with broken strings. */
export function zither(m: Mesh, _: object): void {
  // the stand
  m.paint('WOOD', '#6b3b2a')
  for (const x of [-52, 52]) m.box(x - 5, -17, 0, x + 5, 17, 36, 1).box(x - 9, -20, 0, x + 9, 20, 5, 1)
  // the curved body
  m.paint('WOOD', '#3b2620').sheet(
    14,
    4,
    (u, v) => [(u * 2 - 1) * 88, (1 - v * 2) * (17 - u * 4), 44 + Math.sin(v * Math.PI) * 5],
    (u, v) => [u * 176, v * 34],
  )
  m.paint('WOOD', '#57382c').box(-88, -17, 36, 88, 15, 44, 1)
  m.paint('GOLD', '#e2c47a').box(-78, -14, 48, -74, 14, 53).box(66, -11, 48, 70, 11, 53)
  // strings, some of them broken
  for (let i = 0; i < 7; i++) {
    const y = -11 + i * 3.6
    if (i % 3 === 1) m.tube([-76, y, 53, -20, y, 54, -4, y + 5, 74, 8, y + 9, 70], 0.8, 4)
    else m.tube([-76, y, 53, 68, y * 0.8, 53], 0.8, 4)
  }
}

/** A stone pillar with glowing lines of lightning. */
export function thunderPillar(m: Mesh, o: { height?: number }): void {
  const h = o.height ?? 200
  m.paint('STONE', '#8d999f').turned(0, 0, 0, [42, 0, 42, 10, 32, 15, 32, 24, 24, 28], 6, { faceted: true })
  m.paint('BLOCKS', '#7c8890').turned(0, 0, 26, [24, 0, 19, h - 26], 6, { faceted: true })
  m.paint('STONE', '#a5b0b4').turned(0, 0, h, [20, 0, 28, 8, 28, 16, 0, 46], 6, { faceted: true })
  m.paint('GLOW', '#62d6f4')
  m.turned(0, 0, h - 12, [21.6, 0, 21.6, 4], 6, { faceted: true })
  m.turned(0, 0, 44, [24.6, 0, 24.4, 4], 6, { faceted: true })
  for (let i = 0; i < 3; i++) {
    const a = ((i - 1) / 6) * Math.PI * 2 + Math.PI / 2
    // a zigzag up the pillar, on the side of the viewer
    const line: V3[] = []
    for (let k = 0; k < 8; k++) {
      const z = 56 + (k / 7) * (h - 78)
      const off = (k % 2 ? 1 : -1) * 6
      const r = 24 - (z / h) * 4
      line.push([Math.cos(a) * r - Math.sin(a) * off, Math.sin(a) * r + Math.cos(a) * off, z])
    }
    m.tube(line, 1.9, 5)
  }
}

/** A floating rock with grass on top, and smaller pieces around it. */
export function islet(m: Mesh, _: object): void {
  m.paint('ROCK', '#a9b2b3').lump([0, 0, -64], [66, 54, 78], {
    shape: ([x, y, z]) =>
      (z > 0 ? 1 - z * 0.42 : 1 + z * 0.12 - Math.abs(Math.sin(x * 4 + z * 3)) * 0.16) +
      Math.sin(x * 7 + y * 5 + z * 4) * 0.07,
    detail: 16,
    rough: true,
  })
  m.paint('ROCK', '#7f9a5a').lump([0, 0, -24], [56, 46, 14], {
    shape: ([x, y]) => 1 + Math.sin(x * 6 + y * 9) * 0.06,
    detail: 12,
  })
  for (let i = 0; i < 3; i++) {
    const a = m.random() * 6.3
    m.paint('ROCK', '#a9b2b3').lump(
      [Math.cos(a) * 96, Math.sin(a) * 60, -50 - m.random() * 50],
      [15, 13, 17],
      { shape: () => 0.8 + m.random() * 0.3, detail: 7, rough: true },
    )
  }
}
