// The buildings and equipment of soldiers: towers, siege engines, weapons, flags.
//
// `m` is the mesh to build on, `o` the thing's options. x grows to the right, y towards the viewer, z upward, in pixels.
// The methods of the mesh (see Mesh.ts) have these columns:
//   paint(material, colour, brightness) for all that follows    at(x, y, z, turn, size, what to build there)
//   box(x, y, z, x, y, z, bevel)       tube(points, radii, sides)       turned(x, y, z, [radius, height, ...], sides)
//   lump(middle, radii)                quad(four corners)               sheet(columns, rows, (u, v) => point, pattern)
// `w`, `d` and `l` are half a width, depth and length, `h` a height, `r` a radius, `s` a side (1 or -1), `a` an angle.
import type { Mesh, V3 } from '../Mesh'
import { colors } from './parts'

const iron = '#4a4b4d'
const timber = '#6e4d31'

/** Battlements on top of a wall, between two places along x. */
function teeth(m: Mesh, from: number, to: number, y: number, z: number, color: string): void {
  const count = Math.max(2, Math.round((to - from) / 44))
  const step = (to - from) / count
  m.paint('BLOCKS', color, 1.04).box(from, y - 6, z, to, y + 6, z + 14)
  for (let i = 0; i < count; i++) {
    const x = from + (i + 0.5) * step
    m.paint('BLOCKS', color, 1.12).box(x - step * 0.3, y - 6, z + 14, x + step * 0.3, y + 6, z + 36, 2)
  }
}

/** A square tower in a wall, with battlements all round and a fire on top. */
export function bastion(m: Mesh, o: { height?: number; color?: string; halfWidth?: number }): void {
  const h = o.height ?? 240
  const r = o.halfWidth ?? 74
  const color = o.color ?? '#8f9491'
  // the walls lean inwards, so the foot is wider
  const foot = r + 12
  m.paint('BLOCKS', color)
  /** A corner of the tower: 0 and 1 are in front, 2 and 3 behind. */
  const corner = (i: number, half: number, z: number): V3 => [
    (i === 0 || i === 3 ? -1 : 1) * half,
    (i < 2 ? 1 : -1) * half,
    z,
  ]
  for (let i = 0; i < 4; i++) {
    const n = (i + 1) % 4
    m.quad(corner(i, foot, -40), corner(n, foot, -40), corner(n, r, h), corner(i, r, h))
  }
  m.paint('BLOCKS', color, 0.86).box(-r - 7, -r - 7, h - 18, r + 7, r + 7, h, 2)
  m.paint('STONE', color, 1.12).box(-r - 2, -r - 2, h, r + 2, r + 2, h + 1)
  for (const side of [0, 90, 180, 270]) m.at(0, 0, 0, side, 1, () => teeth(m, -r - 6, r + 6, r, h, color))
  // an arrow slit
  m.paint('PLAIN', '#2b2724').box(-7, r + 4, h * 0.5, 7, r + 9, h * 0.5 + 40)
  m.at(0, 0, h + 1, 0, 0.8, () => brazier(m, {}))
}

/** A wide gate: two towers with a timber gallery between them; `flags` is the colour of the flags beside the way. */
export function gatehouse(m: Mesh, o: { color?: string; flags?: string }): void {
  /** Half the width of the passage. */
  const way = 150
  const color = o.color ?? '#8f9491'
  for (const s of [-1, 1])
    m.at(s * (way + 74), 0, 0, 0, 1, () => bastion(m, { height: 262, color, halfWidth: 70 }))
  // the gallery: its left and right end, and half its depth
  const [a, b, d] = [-way - 8, way + 8, 46]
  m.paint('WOOD', timber, 0.8)
  for (const y of [-d + 6, d - 6]) m.box(a, y - 7, 176, b, y + 7, 194, 2)
  m.paint('PLANKS', timber).box(a, -d, 194, b, d, 236, 2)
  m.paint('PLANKS', '#8a6845').quad([a, d, 237], [b, d, 237], [b, -d, 237], [a, -d, 237])
  for (let x = a + 24; x < b - 10; x += 44)
    m.paint('PLANKS', timber, 1.15).box(x - 15, d - 8, 236, x + 15, d, 264, 2)
  // the grating, drawn up
  m.paint('PLAIN', iron)
  for (let x = -way + 18; x < way; x += 33) m.tube([x, 0, 194, x, 0, 154, x, 0, 144], [4.5, 4.5, 0.5], 6)
  m.tube([-way, 0, 168, way, 0, 168], 3.6, 6)
  // the board with the name
  m.paint('WOOD', '#241d1a').box(-70, d, 198, 70, d + 7, 242, 2)
  m.paint('GOLD', colors.gold)
  for (let k = -1; k < 2; k++) m.box(k * 40 - 12, d + 7, 206, k * 40 + 12, d + 8.5, 234)
  // long flags beside the way
  for (const s of [-1, 1])
    m.at(s * (way + 74), 82, 212, 0, 1, () => {
      m.paint('CLOTH', o.flags ?? '#7c2a22')
      m.sheet(
        5,
        10,
        (u, v) => [(u - 0.5) * 50, 3 + Math.sin(v * 5) * 3, -v * (120 - Math.abs(u - 0.5) * 44)],
        (u, v) => [u * 50, v * 120],
      )
      m.paint('WOOD', '#3a2a20').tube([-32, 2, 0, 32, 2, 0], 3, 6)
    })
}

/** The rubble of a broken wall. */
export function rubble(m: Mesh, o: { color?: string }): void {
  const random = m.random
  const color = o.color ?? '#8f9491'
  for (let i = 0; i < 22; i++) {
    const far = Math.sqrt(random()) * 62
    const a = random() * Math.PI * 2
    const s = 7 + random() * 11
    const z = Math.max(0, 34 - far * 0.62)
    m.at(Math.cos(a) * far, Math.sin(a) * far * 0.6, z, random() * 180, 1, () =>
      m.paint('STONE', color, 0.8 + random() * 0.4).box(-s * 1.3, -s * 0.8, -10, s * 1.3, s * 0.8, s, 2),
    )
  }
  m.paint('ROCK', color, 0.8).lump([0, 0, 6], [58, 36, 26], {
    shape: d => 0.8 + 0.25 * Math.sin(d[0] * 9 + d[1] * 7),
    detail: 12,
    rough: true,
  })
}

/** A machine that throws stones, its arm drawn down. */
export function catapult(m: Mesh, o: { broken?: boolean }): void {
  m.paint('WOOD', timber)
  // frame and wheels
  for (const y of [-34, 34]) {
    m.box(-96, y - 7, 22, 92, y + 7, 38, 2)
    for (const x of [-30, 34]) m.tube([x, y, 34, 4, y, 126], 7, 7)
    for (const x of [-66, 62]) {
      m.paint('PLANKS', '#5b3f28')
      m.at(x, y + Math.sign(y) * 15, 24, 0, 1, () => {
        const wheel = Array.from({ length: 17 }, (_, i): V3 => {
          const a = (i / 16) * Math.PI * 2
          return [Math.cos(a) * 25, 0, Math.sin(a) * 25]
        })
        m.tube(wheel, 5, 6)
        // four spokes, each from one side of the rim to the other
        for (let i = 0; i < 4; i++) m.tube([wheel[i * 2] as V3, wheel[i * 2 + 8] as V3], 3, 5)
        m.paint('PLAIN', iron).lump([0, 0, 0], [6, 7, 6], { detail: 7 })
      })
      m.paint('WOOD', timber)
    }
  }
  for (const x of [-88, -20, 84]) m.box(x - 7, -40, 26, x + 7, 40, 40, 2)
  m.tube([4, -46, 122, 4, 46, 122], 9, 8)
  if (o.broken) {
    // the stump of its arm, and the rest on the ground
    m.paint('BARK', '#7b5838').tube([4, 0, 122, 50, 6, 150], [9, 7], 8)
    m.tube([-40, 62, 6, 90, 74, 10], [8, 6], 8)
    return
  }
  // the arm with its counterweight, and a stone in its bowl
  m.paint('BARK', '#7b5838').tube([72, 0, 178, 4, 0, 124, -104, 0, 52], [10, 10, 7], 8)
  m.paint('PLAIN', iron).box(52, -20, 128, 96, 20, 172, 3)
  m.paint('PLANKS', '#5b3f28').turned(-112, 0, 42, [8, 0, 24, 6, 27, 16, 22, 16], 12)
  m.paint('ROCK', '#8d8a80').lump([-112, 0, 64], [18, 18, 16], { detail: 9, rough: true })
  // the ropes that hold the arm down
  m.paint('STRAW', '#c4a66c')
  for (const y of [-8, 8]) m.tube([-96, y, 50, -70, y * 2, 34], 2, 5)
}

/** A barrier of sharpened stakes against riders. */
export function stakes(m: Mesh, o: { length?: number }): void {
  const l = (o.length ?? 150) / 2
  m.paint('BARK', '#6a4a30').tube([-l, 0, 27, l, 0, 27], 7, 8)
  const count = Math.round(l / 6)
  for (let i = 0; i < count; i++) {
    const x = -l + ((i + 0.5) * 2 * l) / count
    const s = i % 2 ? 1 : -1
    m.paint('BARK', '#86623f', 0.9 + m.random() * 0.2)
    m.tube([x - s * 12, -s * 34, 2, x + s * 7, s * 20, 46, x + s * 13, s * 36, 62], [4.6, 4.4, 0.4], 7)
    // some are tied to the beam
    if (i % 3 === 0) m.paint('STRAW', '#c7ab74').tube([x - 3, 0, 34, x + 3, 0, 20], 8, 7)
  }
}

/** Spears, halberds and shields on a stand. */
export function rack(m: Mesh, o: { shield?: string }): void {
  m.paint('WOOD', timber)
  for (const x of [-58, 58]) {
    m.tube([x, -14, 0, x, 0, 78], 4, 7)
    m.tube([x, 16, 0, x, 0, 78], 4, 7)
  }
  for (const z of [34, 74]) m.tube([-64, 2, z, 64, 2, z], 4, 7)
  // spears
  for (let i = 0; i < 8; i++) {
    const x = -48 + i * 13.6
    const top = 118 + (i % 3) * 12
    m.paint('WOOD', i % 2 ? '#7a2f22' : '#8a6a44').tube([x, 16, 2, x + 2, -6, top], 2.2, 6)
    m.paint('GOLD', '#c9cdd0').tube(
      [x + 2, -6, top, x + 2, -7, top + 12, x + 2, -8, top + 26],
      [4, 5.4, 0.3],
      5,
    )
    if (i % 2) m.paint('CLOTH', '#a8332a').tube([x + 2, -6, top, x + 2, -4, top - 12], [3, 5], 6)
  }
  // shields
  for (const [i, x] of [-40, 2, 42].entries()) {
    m.paint('GOLD', i === 1 ? '#8c6b3c' : '#6d6f71')
    m.at(x, 22, 22, 0, 1, () => m.lump([0, 0, 0], [19, 5, 20], { detail: 12 }))
    m.paint('CLOTH', o.shield ?? '#8a2f26').lump([x, 25, 22], [14, 4, 15], { detail: 10 })
    m.paint('GOLD', colors.gold).lump([x, 28, 22], [5, 3, 5], { detail: 8 })
  }
}

/** A straw dummy for weapon practice. */
export function dummy(m: Mesh, _: object): void {
  m.paint('BARK', '#6a4a30').tube([0, 0, 0, 0, 0, 92], 5, 7)
  m.tube([-40, 0, 74, 40, 0, 74], 4, 7)
  m.paint('STRAW', '#cfae68')
  m.turned(0, 0, 34, [9, 0, 17, 8, 20, 26, 15, 44, 7, 50], 12)
  m.lump([0, 0, 100], [14, 13, 16], { detail: 10 })
  for (const s of [-1, 1]) m.tube([s * 12, 0, 74, s * 34, 0, 74, s * 48, 0, 72], [8, 7, 9], 8)
  m.paint('CLOTH', '#8f3328').turned(0, 0, 56, [20.6, 0, 20, 8], 12)
  m.paint('PLAIN', iron).turned(0, 0, 106, [17, 0, 15, 8, 0, 16], 12)
  m.paint('WOOD', '#7a2f22').tube([10, 34, 40, 4, 4, 60], 1.6, 5)
}

/** A war drum on its stand. */
export function drum(m: Mesh, _: object): void {
  m.paint('WOOD', '#5c3324')
  for (const x of [-34, 34]) {
    m.tube([x, -26, 0, x, 0, 66], 5, 7)
    m.tube([x, 28, 0, x, 0, 66], 5, 7)
  }
  m.tube([-44, 0, 64, 44, 0, 64], 5, 7)
  /** The points of a ring around the drum. */
  const ring = (y: number, r: number) =>
    Array.from(Array(21).keys(), (i): V3 => {
      const a = (i / 20) * Math.PI * 2
      return [Math.cos(a) * r, y, 84 + Math.sin(a) * r]
    })
  m.paint('WOOD', '#a5352a').tube([0, -30, 84, 0, -14, 84, 0, 14, 84, 0, 30, 84], [40, 47, 47, 40], 20)
  m.paint('CLOTH', '#e6d4ac').lump([0, 30, 84], [40, 1.5, 40], { detail: 18 })
  m.paint('GOLD', colors.gold).tube(ring(30, 41), 3, 6).tube(ring(-30, 41), 3, 6)
}

/** A tall war flag, whole or torn. */
export function standard(m: Mesh, o: { color?: string; torn?: boolean }): void {
  const random = m.random
  m.paint('STONE', '#8b887e').turned(0, 0, 0, [16, 0, 13, 14, 0, 14], 8, { faceted: true })
  m.paint('WOOD', '#4c3123').tube([0, 0, 0, 0, 0, 262], 4, 7)
  m.paint('PLAIN', iron).tube([0, 0, 258, 0, 0, 270, 0, 0, 292], [2, 7, 0.4], 6)
  m.paint('CLOTH', '#b3382b').turned(0, 0, 246, [3, 0, 9, 3, 4, 13], 10)
  // the flag, in strips that may be torn off
  const color = o.color ?? '#33302f'
  const strips = 7
  for (let i = 0; i < strips; i++) {
    const long = o.torn ? 46 + random() * 56 : 104
    const top = 240 - i * 14.5
    m.paint('CLOTH', color, i % 2 ? 1 : 0.94)
    // the ends of torn strips are narrower, so that gaps show between them
    m.sheet(
      8,
      1,
      (u, v) => [
        4 + u * long,
        Math.sin(u * 5 + i * 0.2) * 8 * u,
        top - v * (o.torn && u > 0.6 ? 11 : 14.6) - u * u * 12,
      ],
      (u, v) => [u * long, v * 14],
    )
  }
  // a golden emblem
  if (!o.torn) m.paint('GOLD', colors.gold).lump([48, 6, 186], [15, 3, 17], { detail: 12 })
}

/** A general's tent: round, with a pointed roof. */
export function marquee(m: Mesh, o: { color?: string; trim?: string }): void {
  const color = o.color ?? '#b8a27a'
  const parts = 16
  /** The corner of the round tent with the number `k`, at a height. */
  const ring = (k: number, r: number, z: number): V3 => {
    const a = ((k + 0.5) / parts) * Math.PI * 2
    return [Math.cos(a) * r, Math.sin(a) * r, z]
  }
  for (let i = 0; i < parts; i++) {
    // the wall, with stripes
    m.paint('CLOTH', i % 4 < 2 ? color : (o.trim ?? '#8a3a2c'))
    m.quad(ring(i, 112, 0), ring(i + 1, 112, 0), ring(i + 1, 106, 96), ring(i, 106, 96))
    // the roof, which is steeper in the middle
    m.paint('CLOTH', i % 4 < 2 ? color : (o.trim ?? '#8a3a2c'), 1.1)
    m.quad(ring(i, 124, 90), ring(i + 1, 124, 90), ring(i + 1, 58, 140), ring(i, 58, 140))
    m.quad(ring(i, 58, 140), ring(i + 1, 58, 140), ring(i + 1, 5, 208), ring(i, 5, 208))
    // its hem, and the ropes
    m.paint('CLOTH', o.trim ?? '#8a3a2c', 0.9)
    m.quad(ring(i, 124, 78), ring(i + 1, 124, 78), ring(i + 1, 124, 91), ring(i, 124, 91))
    m.paint('STRAW', '#cbb37c')
    if (i % 2) m.tube([...ring(i, 123, 90), ...ring(i, 156, 0)], 1.3, 4)
  }
  // the entrance
  m.paint('PLAIN', '#2a211c').box(-22, 104, 0, 22, 113, 74)
  m.paint('CLOTH', color, 1.15)
  for (const s of [-1, 1]) m.quad([s * 22, 114, 0], [s * 48, 108, 0], [s * 40, 108, 78], [s * 4, 115, 78])
  m.paint('GOLD', colors.gold).turned(0, 0, 204, [7, 0, 8, 6, 3, 12, 5, 18, 0, 34], 9)
}

/** Swords left on a battlefield, stuck in the ground. */
export function swords(m: Mesh, o: { count?: number }): void {
  const random = m.random
  for (let i = 0; i < (o.count ?? 6); i++) {
    const [x, y] = [(random() - 0.5) * 92, (random() - 0.5) * 56]
    const lean = (random() - 0.5) * 26
    const h = 46 + random() * 24
    m.at(x, y, 0, random() * 50 - 25, 1, () => {
      m.paint('GOLD', '#a9afb3')
      m.quad([-4, 0.5, 0], [4, 0.5, 0], [4 + lean, 0.5, h], [-4 + lean, 0.5, h])
      m.paint('GOLD', '#8a6a34').box(lean - 13, -3, h, lean + 13, 3, h + 5, 1)
      m.paint('CLOTH', random() < 0.5 ? '#7b2a22' : '#3b3430').tube(
        [lean, 0, h + 4, lean * 1.3, 0, h + 24],
        3,
        6,
      )
      m.paint('GOLD', colors.gold).lump([lean * 1.35, 0, h + 27], [4.5, 4.5, 4.5], { detail: 7 })
    })
  }
}

/** A basket of iron in which a fire burns. */
export function brazier(m: Mesh, _: object): void {
  m.paint('PLAIN', iron)
  for (let i = 0; i < 3; i++) {
    const a = (i / 3) * Math.PI * 2 + 0.5
    m.tube(
      [
        Math.cos(a) * 24,
        Math.sin(a) * 24,
        0,
        Math.cos(a) * 9,
        Math.sin(a) * 9,
        34,
        Math.cos(a) * 20,
        Math.sin(a) * 20,
        54,
      ],
      3,
      6,
    )
  }
  m.turned(0, 0, 42, [8, 0, 24, 8, 28, 22, 24, 22], 12)
  // flames
  for (let i = 0; i < 9; i++) {
    // the golden angle spreads them evenly
    const a = i * 2.4
    const far = Math.sqrt(i / 9) * 18
    const h = 40 - far * 1.2 + m.random() * 8
    m.paint('GLOW', i % 3 ? '#ff9a3c' : '#ffd27a')
    m.tube(
      [
        Math.cos(a) * far,
        Math.sin(a) * far,
        58,
        Math.cos(a) * far * 0.7,
        Math.sin(a) * far * 0.7,
        58 + h * 0.5,
        Math.cos(a) * far * 0.3,
        Math.sin(a) * far * 0.3,
        58 + h,
      ],
      [7, 6, 0.4],
      6,
    )
  }
}
