import type { Mesh, V3 } from '../Mesh'
import { roof } from './roofs'

export const colors = {
  red: '#a23a2a',
  dark: '#5a3626',
  plaster: '#e9dfc6',
  stone: '#a8a698',
  pale: '#cfcabb',
  gold: '#dfa942',
}

/** A red lantern with a gold cap, hanging from its point. */
export function lantern(m: Mesh, x: number, y: number, z: number, size = 1): void {
  m.at(x, y, z, 0, size, () => {
    m.paint('WOOD', '#3c2a20').tube(
      [
        [0, 0, 0],
        [0, 0, -8],
      ],
      1,
    )
    m.paint('GOLD', colors.gold)
    m.turned(
      0,
      0,
      -12,
      [
        [6, 0],
        [6, 4],
        [2, 5],
      ],
      10,
    )
    m.turned(
      0,
      0,
      -37,
      [
        [3, 0],
        [6, 1],
        [6, 4],
      ],
      10,
    )
    m.paint('GLOW', '#e8452c')
    m.turned(
      0,
      0,
      -34,
      [
        [6, 0],
        [11.5, 4],
        [13, 11],
        [11.5, 18],
        [6, 22],
      ],
      12,
    )
    m.paint('CLOTH', '#e0a63c').tube(
      [
        [0, 0, -37],
        [0, 0, -50],
      ],
      [1.8, 2.6],
      5,
    )
  })
}

export interface House {
  width: number
  depth: number
  wall?: number
  tiles?: string
  color?: string
  /** One roof above the other. */
  floors?: number
  /** A shop is open towards the street and has a sign. */
  sign?: string
  plinth?: number
  hip?: number
  grand?: boolean
}

/** A house with its door towards the viewer, standing round the middle of its ground. */
export function house(m: Mesh, o: House): void {
  const tiles = o.tiles ?? '#50707a'
  const base = o.plinth ?? 16
  const wall = o.wall ?? 205
  const w = o.width / 2
  const d = o.depth / 2
  m.paint('BLOCKS', colors.stone)
  m.box(-w - 22, -d - 16, 0, w + 22, d + 22, base, 3)
  steps(m, 0, d + 22, base, o.grand ? 190 : 104)
  storey(m, o, w, d, base, wall, true)
  const upper = (o.floors ?? 1) > 1
  const rise = Math.min(150, o.depth * 0.46)
  roof(m, {
    width: o.width,
    depth: o.depth,
    z: base + wall,
    rise: upper ? 62 : rise,
    tiles,
    hip: upper ? 1 : (o.hip ?? 0.45),
    ridge: upper ? 0.78 : 0.84,
    over: 42,
  })
  if (upper) {
    const [uw, ud] = [w * 0.76, d * 0.7]
    const z = base + wall + 26
    storey(m, { ...o, sign: '' }, uw, ud, z, 128, false)
    roof(m, {
      width: uw * 2,
      depth: ud * 2,
      z: z + 128,
      rise: Math.min(130, ud * 0.95),
      tiles,
      hip: 0.45,
      ridge: 0.8,
      over: 40,
    })
  }
  if (o.sign) {
    m.at(-w - 16, d + 44, base + wall - 28, 0, 1, () => {
      m.paint('WOOD', colors.dark).tube(
        [
          [0, -30, 0],
          [0, 14, 0],
        ],
        2.5,
      )
      m.paint('CLOTH', o.sign as string)
      m.sheet(
        4,
        8,
        (u, v) => [u * 4 - 2 + Math.sin(v * 5) * 3, 12 - u * 40, -4 - v * 92],
        (u, v) => [u * 40, v * 92],
      )
    })
  }
}

/** Walls of one floor: pillars, a door with windows beside it, beams and brackets under the eaves. */
function storey(m: Mesh, o: House, w: number, d: number, z: number, h: number, ground: boolean): void {
  const color = o.color ?? colors.plaster
  m.paint('PLASTER', color)
  const side = (ax: number, ay: number, bx: number, by: number) =>
    m.quad([ax, ay, z], [bx, by, z], [bx, by, z + h], [ax, ay, z + h])
  side(-w, -d, -w, d)
  side(w, d, w, -d)
  side(w, -d, -w, -d)
  const bays = Math.max(3, Math.round(w / 52) | 1)
  const bay = (w * 2) / bays
  for (let i = 0; i < bays; i++) {
    const x = -w + i * bay
    const middle = i === (bays - 1) / 2
    const y = d
    m.paint('WOOD', colors.red, 0.85)
    m.quad([x, y, z], [x + bay, y, z], [x + bay, y, z + h], [x, y, z + h])
    if (middle && ground) {
      m.paint('DOOR', '#8c2a1f')
      const [a, b, t] = [x + 9, x + bay - 9, z + h * 0.74]
      const half = (b - a) / 2
      m.quad(
        [a, y + 3, z],
        [b, y + 3, z],
        [b, y + 3, t],
        [a, y + 3, t],
        [
          [-half, 0],
          [half, 0],
          [half, t - z],
          [-half, t - z],
        ],
      )
      m.paint('WOOD', colors.dark).box(a - 5, y, t, b + 5, y + 7, t + 8, 1)
      if (o.grand || o.sign) {
        m.paint('WOOD', '#1f3a44').box(a + 2, y + 8, t + 14, b - 2, y + 14, t + 42, 1)
        m.paint('GOLD', colors.gold)
        for (let k = 0; k < 3; k++) {
          const cx = a + half + (k - 1) * 17
          m.box(cx - 5, y + 14, t + 20, cx + 5, y + 15.5, t + 35)
        }
      }
    } else {
      const low = ground ? 0.34 : 0.2
      m.paint('PLANKS', colors.red, 0.82)
      m.quad(
        [x + 7, y + 2, z + 4],
        [x + bay - 7, y + 2, z + 4],
        [x + bay - 7, y + 2, z + h * low],
        [x + 7, y + 2, z + h * low],
      )
      m.paint('LATTICE', '#6a2a1e')
      const [a, b] = [z + h * (low + 0.04), z + h * 0.78]
      m.quad([x + 9, y + 2, a], [x + bay - 9, y + 2, a], [x + bay - 9, y + 2, b], [x + 9, y + 2, b])
    }
  }
  for (let i = 0; i <= bays; i++) {
    const x = -w + i * bay
    m.paint('STONE', colors.pale).turned(
      x,
      d + 9,
      z,
      [
        [11, 0],
        [11, 5],
        [8, 10],
      ],
      10,
    )
    m.paint('WOOD', '#b2402d').turned(
      x,
      d + 9,
      z + 8,
      [
        [7, 0],
        [7, h - 34],
      ],
      10,
    )
    // brackets
    m.paint('WOOD', '#2f6a68').box(x - 9, d + 4, z + h - 32, x + 9, d + 22, z + h - 24, 1)
    m.paint('WOOD', '#3f8079').box(x - 15, d + 2, z + h - 24, x + 15, d + 28, z + h - 15, 1)
  }
  m.paint('WOOD', '#2c5f66').box(-w - 6, d + 4, z + h - 42, w + 6, d + 13, z + h - 27, 1)
  m.paint('GOLD', colors.gold).box(-w - 6, d + 13, z + h - 36, w + 6, d + 13.8, z + h - 33)
  if (ground) for (const x of [-bay / 2, bay / 2]) lantern(m, x * 1.0, d + 30, z + h - 24, 1.05)
}

export function steps(m: Mesh, x: number, y: number, height: number, width: number): void {
  const count = Math.max(2, Math.round(height / 7))
  m.paint('STONE', colors.pale)
  for (let i = 0; i < count; i++) {
    const top = height * (1 - i / count)
    m.box(x - width / 2, y - 4, 0, x + width / 2, y + 13 * (i + 1), top, 2)
  }
  for (const side of [-1, 1]) {
    const e = x + (side * width) / 2
    m.paint('STONE', colors.stone).box(
      Math.min(e, e + side * 13),
      y - 4,
      0,
      Math.max(e, e + side * 13),
      y + 13 * count + 6,
      height * 0.75,
      3,
    )
  }
}

/** Four or more pillars under a pointed roof. */
export function pavilion(
  m: Mesh,
  o: { width: number; tiles?: string; tall?: boolean; table?: boolean },
): void {
  const r = o.width / 2
  const h = 168
  m.paint('BLOCKS', colors.stone).box(-r - 24, -r - 24, 0, r + 24, r + 24, 16, 3)
  steps(m, 0, r + 24, 16, 90)
  for (const x of [-r, r])
    for (const y of [-r, r]) {
      m.paint('STONE', colors.pale).turned(
        x,
        y,
        16,
        [
          [12, 0],
          [12, 5],
          [8, 10],
        ],
        10,
      )
      m.paint('WOOD', '#b2402d').turned(
        x,
        y,
        24,
        [
          [7.5, 0],
          [7.5, h - 10],
        ],
        10,
      )
    }
  for (const s of [-1, 1]) {
    m.paint('WOOD', '#2c5f66')
      .box(-r, s * r - 5, h - 22, r, s * r + 5, h + 4, 1)
      .box(s * r - 5, -r, h - 22, s * r + 5, r, h + 4, 1)
    m.paint('WOOD', colors.red).box(s * r - 4, -r, 46, s * r + 4, r, 52, 1)
    rail(m, s * r, -r, s * r, r, 16)
  }
  rail(m, -r, -r, r, -r, 16)
  if (o.table) {
    m.paint('STONE', colors.pale).turned(
      0,
      0,
      16,
      [
        [10, 0],
        [8, 22],
        [26, 26],
        [26, 31],
        [0, 31],
      ],
      14,
    )
    for (const a of [0.6, 2.7, 4.6])
      m.turned(
        Math.cos(a) * 48,
        Math.sin(a) * 38,
        16,
        [
          [10, 0],
          [12, 10],
          [10, 19],
          [0, 19],
        ],
        10,
      )
  }
  const tiles = o.tiles ?? '#50707a'
  roof(m, {
    width: r * 2,
    depth: r * 2,
    z: h + 16,
    rise: o.tall ? 74 : 108,
    tiles,
    hip: 1,
    ridge: o.tall ? 0.5 : 0,
    over: 44,
  })
  if (o.tall)
    roof(m, { width: r * 1.1, depth: r * 1.1, z: h + 96, rise: 92, tiles, hip: 1, ridge: 0, over: 30 })
  for (const x of [-r, r]) lantern(m, x * 0.62, r + 16, h + 6, 0.95)
}

/** A low wooden rail between two points. */
export function rail(
  m: Mesh,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  z: number,
  color = '#8f3425',
): void {
  m.paint('WOOD', color)
  for (const h of [18, 38])
    m.tube(
      [
        [x0, y0, z + h],
        [x1, y1, z + h],
      ],
      3,
      6,
    )
  const count = Math.max(2, Math.round(Math.hypot(x1 - x0, y1 - y0) / 22))
  for (let i = 0; i <= count; i++) {
    const [x, y] = [x0 + ((x1 - x0) * i) / count, y0 + ((y1 - y0) * i) / count]
    m.tube(
      [
        [x, y, z],
        [x, y, z + 38],
      ],
      2.2,
      5,
    )
  }
}

/** Stone posts with panels between them, along a line. */
export function balustrade(m: Mesh, points: readonly V3[], color = '#c9c6b8', height = 44): void {
  for (let i = 0; i < points.length; i++) {
    const [x, y, z] = points[i] as V3
    m.paint('STONE', color).box(x - 7, y - 7, z - 6, x + 7, y + 7, z + height, 2)
    m.turned(
      x,
      y,
      z + height,
      [
        [6, 0],
        [8, 5],
        [7, 11],
        [0, 15],
      ],
      8,
    )
    const next = points[i + 1]
    if (!next) continue
    const len = Math.hypot(next[0] - x, next[1] - y)
    const turn = (Math.atan2(next[1] - y, next[0] - x) * 180) / Math.PI
    const climb = next[2] - z
    m.at(x, y, z, turn, 1, () => {
      const slab = (a: number, b: number, half: number) => {
        const t = (u: number) => (climb * u) / len
        const [s, e] = [7, len - 7]
        for (const f of [half, -half])
          m.quad([s, f, a + t(s)], [e, f, a + t(e)], [e, f, b + t(e)], [s, f, b + t(s)])
        m.quad([s, half, b + t(s)], [e, half, b + t(e)], [e, -half, b + t(e)], [s, -half, b + t(s)])
      }
      m.paint('STONE', color, 0.95)
      slab(-6, height * 0.62, 3)
      m.paint('STONE', color, 1.04)
      slab(height * 0.68, height * 0.86, 5)
    })
  }
}

/** A piece of city wall along x, with battlements and a walk on top. */
export function cityWall(
  m: Mesh,
  o: { length: number; height?: number; thick?: number; color?: string },
): void {
  const h = o.height ?? 190
  const t = (o.thick ?? 90) / 2
  const l = o.length / 2
  const lean = 9
  const color = o.color ?? '#8f9491'
  m.paint('BLOCKS', color)
  m.quad([-l, t + lean, 0], [l, t + lean, 0], [l, t, h], [-l, t, h])
  m.quad([l, -t - lean, 0], [-l, -t - lean, 0], [-l, -t, h], [l, -t, h])
  for (const s of [1, -1]) m.quad([s * l, t + lean, 0], [s * l, -t - lean, 0], [s * l, -t, h], [s * l, t, h])
  m.paint('STONE', color, 1.1).quad([-l, t, h], [l, t, h], [l, -t, h], [-l, -t, h])
  m.paint('BLOCKS', color, 0.92).box(-l, t - 1, h - 16, l, t + 6, h - 7, 1)
  const teeth = Math.max(1, Math.round(o.length / 46))
  for (const y of [t - 9, -t - 1])
    for (let i = 0; i < teeth; i++) {
      const x = -l + ((i + 0.5) * o.length) / teeth
      m.paint('BLOCKS', color, 1.04).box(x - 23, y, h, x + 23, y + 10, h + 15)
      m.paint('BLOCKS', color, 1.1).box(x - 14, y, h + 15, x + 14, y + 10, h + 36, 2)
    }
}

/** A gate in the city wall: a vaulted way through a bastion with a hall on top. */
export function cityGate(m: Mesh, o: { width: number; tiles?: string }): void {
  const w = o.width / 2
  const h = 235
  const t = 92
  const r = 78
  const color = '#8a908e'
  m.paint('BLOCKS', color)
  for (const y of [t, -t]) {
    // the face round the arch, in upright strips
    const strips = 14
    for (let i = 0; i < strips; i++) {
      const x = (k: number) => -r + (2 * r * k) / strips
      const top = (k: number) => 74 + Math.sqrt(Math.max(0, r * r - x(k) ** 2)) * 0.9
      m.quad(
        [x(i), y, top(i)],
        [x(i + 1), y, top(i + 1)],
        [x(i + 1), y, h],
        [x(i), y, h],
        [
          [x(i), top(i)],
          [x(i + 1), top(i + 1)],
          [x(i + 1), h],
          [x(i), h],
        ],
      )
    }
    for (const s of [1, -1])
      m.quad([s * r, y, 0], [s * w, y + (y > 0 ? 8 : -8), 0], [s * w, y, h], [s * r, y, h])
  }
  for (const s of [1, -1]) m.quad([s * w, t + 8, 0], [s * w, -t - 8, 0], [s * w, -t, h], [s * w, t, h])
  m.paint('BLOCKS', color, 0.8)
  m.sheet(
    16,
    1,
    (u, v) => {
      const a = Math.PI * u
      return [-Math.cos(a) * r, t - v * 2 * t, 74 + Math.sin(a) * r * 0.9]
    },
    (u, v) => [u * 240, v * 180],
  )
  for (const s of [1, -1]) m.quad([s * r, t, 0], [s * r, -t, 0], [s * r, -t, 74], [s * r, t, 74])
  m.paint('STONE', '#c8c2ae')
  m.tube(
    Array.from({ length: 15 }, (_, i): V3 => {
      const a = (Math.PI * i) / 14
      return [-Math.cos(a) * (r + 5), t + 3, 74 + Math.sin(a) * (r + 5) * 0.9]
    }),
    7,
    6,
  )
  m.paint('STONE', color, 1.12).quad([-w, t, h], [w, t, h], [w, -t, h], [-w, -t, h])
  const teeth = Math.round(o.width / 46)
  for (let i = 0; i < teeth; i++) {
    const x = -w + ((i + 0.5) * o.width) / teeth
    m.paint('BLOCKS', color, 1.08)
      .box(x - 23, t - 9, h, x + 23, t + 2, h + 15)
      .box(x - 14, t - 9, h + 15, x + 14, t + 2, h + 36, 2)
  }
  m.paint('WOOD', '#1f3a44').box(-62, t + 6, h - 52, 62, t + 12, h - 10, 2)
  m.paint('GOLD', colors.gold)
  for (let k = -1; k < 2; k++) m.box(k * 34 - 10, t + 12, h - 43, k * 34 + 10, t + 13.5, h - 19)
  m.at(0, -8, h, 0, 1, () => {
    const hall = { width: o.width * 0.74, depth: 104, tiles: o.tiles ?? '#50707a' }
    storey(m, hall, hall.width / 2, hall.depth / 2, 0, 128, false)
    roof(m, { ...hall, z: 128, rise: 54, hip: 1, ridge: 0.8, over: 40 })
    storey(m, hall, hall.width * 0.4, hall.depth * 0.36, 148, 92, false)
    roof(m, {
      width: hall.width * 0.8,
      depth: hall.depth * 0.72,
      tiles: hall.tiles,
      z: 240,
      rise: 88,
      hip: 0.45,
      ridge: 0.82,
      over: 38,
    })
  })
  for (const x of [-118, 118]) lantern(m, x, t + 22, h - 30, 1.5)
}

/** A memorial arch over a street: pillars, beams and little roofs. */
export function archway(m: Mesh, o: { width: number; tiles?: string }): void {
  const w = o.width / 2
  const inner = w * 0.56
  const tiles = o.tiles ?? '#50707a'
  for (const [x, h] of [
    [-w, 170],
    [-inner, 226],
    [inner, 226],
    [w, 170],
  ] as const) {
    m.paint('STONE', colors.pale).box(x - 16, -30, 0, x + 16, 30, 26, 4)
    m.paint('WOOD', '#a93a29').box(x - 9, -9, 20, x + 9, 9, h, 2)
  }
  const span = (a: number, b: number, z: number) => {
    m.paint('WOOD', '#2c5f66').box(a, -8, z, b, 8, z + 20, 2)
    m.paint('GOLD', colors.gold).box(a, 8, z + 8, b, 9, z + 11)
    m.paint('WOOD', '#b0452e').box(a, -6, z + 20, b, 6, z + 32, 1)
  }
  span(-w, -inner, 130)
  span(inner, w, 130)
  span(-inner, inner, 178)
  m.paint('WOOD', '#1f3a44').box(-46, 9, 160, 46, 14, 196, 2)
  m.paint('GOLD', colors.gold)
  for (let k = -1; k < 2; k++) m.box(k * 26 - 8, 14, 168, k * 26 + 8, 15, 188)
  for (const s of [-1, 1])
    m.at((s * (w + inner)) / 2, 0, 0, 0, 1, () =>
      roof(m, { width: w - inner + 6, depth: 22, z: 170, rise: 30, tiles, hip: 1, ridge: 0.8, over: 20 }),
    )
  roof(m, { width: inner * 2 + 8, depth: 26, z: 222, rise: 40, tiles, hip: 1, ridge: 0.84, over: 26 })
}

/** A bridge along x over `length`; its deck rises a little towards the middle. */
export function bridge(m: Mesh, o: { length: number; width: number; rise?: number; wood?: boolean }): void {
  const l = o.length / 2
  const w = o.width / 2
  const rise = o.rise ?? 16
  const top = (x: number) => 3 + rise * Math.cos((x / l) * Math.PI * 0.5) ** 1.2
  m.paint(o.wood ? 'PLANKS' : 'STONE', o.wood ? '#8d6742' : '#bdb8a8')
  m.sheet(
    24,
    1,
    (u, v) => {
      const x = (u * 2 - 1) * l
      return [x, w - v * 2 * w, top(x)]
    },
    (u, v) => (o.wood ? [v * 2 * w, u * o.length] : [u * o.length, v * 2 * w]),
  )
  if (!o.wood) {
    m.paint('STONE', '#8f8b7e')
    for (let x = -l + 30; x < l; x += 30) m.box(x - 0.8, -w, top(x) - 1, x + 0.8, w, top(x) + 0.4)
  }
  for (const y of [w, -w]) {
    m.paint(o.wood ? 'PLANKS' : 'BLOCKS', o.wood ? '#6f4f33' : '#a3a092')
    m.sheet(
      24,
      1,
      (u, v) => {
        const x = (u * 2 - 1) * l
        const arch = -46 + Math.max(0, 1 - (x / (l * 0.72)) ** 2) ** 0.5 * 48
        return [x, y, top(x) * (1 - v) + Math.min(arch, top(x) - 6) * v]
      },
      (u, v) => [u * o.length, 40 - v * 40],
    )
    const posts = Math.max(3, Math.round(o.length / 62))
    const points = Array.from({ length: posts + 1 }, (_, i): V3 => {
      const x = -l + (o.length * i) / posts
      return [x, y, top(x)]
    })
    if (o.wood)
      for (let i = 1; i < points.length; i++)
        rail(m, points[i - 1]?.[0] ?? 0, y, points[i]?.[0] ?? 0, y, points[i]?.[2] ?? 0, '#7b4a2c')
    else balustrade(m, points, '#cfcbbc', 38)
  }
}
