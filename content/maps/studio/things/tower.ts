// Things in a tower where demons are locked away: seals, chains, bells, cages, books.
//
// `m` is the mesh to build on, `o` the thing's options. x grows to the right, y towards the viewer, z upward, in pixels.
// The methods of the mesh (see Mesh.ts) have these columns:
//   paint(material, colour, brightness) for all that follows    at(x, y, z, turn, size, what to build there)
//   box(x, y, z, x, y, z, bevel)       tube(points, radii, sides)       turned(x, y, z, [radius, height, ...], sides)
//   lump(middle, radii)                quad(four corners)               sheet(columns, rows, (u, v) => point, pattern)
// `w`, `d` and `l` are half a width, depth and length, `h` a height, `r` a radius, `s` a side (1 or -1), `a` an angle.
import type { Mesh, V3 } from '../Mesh'
import { colors } from './parts'

const iron = '#5d5a5c'
const bronze = '#8f7038'
const paper = '#e6c765'
const lacquer = '#8c3226'

/** A ring lying on the ground. */
function ring(m: Mesh, inner: number, outer: number, z: number): void {
  const parts = 56
  const pointAt = (k: number, r: number): V3 => {
    const a = (k / parts) * Math.PI * 2
    return [Math.cos(a) * r, Math.sin(a) * r, z]
  }
  for (let i = 0; i < parts; i++)
    m.quad(pointAt(i, inner), pointAt(i, outer), pointAt(i + 1, outer), pointAt(i + 1, inner))
}

/** A line lying on the ground. */
function stroke(m: Mesh, ax: number, ay: number, bx: number, by: number, thick: number, z: number): void {
  const l = Math.hypot(bx - ax, by - ay) || 1
  const [nx, ny] = [((by - ay) / l) * thick * 0.5, ((ax - bx) / l) * thick * 0.5]
  m.quad([ax - nx, ay - ny, z], [bx - nx, by - ny, z], [bx + nx, by + ny, z], [ax + nx, ay + ny, z])
}

/** A paper charm with a red word on it, hanging from its point and facing the viewer. */
function charm(m: Mesh, x: number, y: number, z: number, size = 1): void {
  m.at(x, y, z, 0, size, () => {
    m.paint('PLAIN', paper).box(-7, -0.6, -34, 7, 0.6, 0)
    m.paint('PLAIN', '#b3261c')
    m.box(-4.6, 0.6, -8, 4.6, 1.2, -5.6).box(-1.2, 0.6, -28, 1.2, 1.2, -4)
    m.box(-4, 0.6, -16, 4, 1.2, -13.6).box(-4.6, 0.6, -24, 4.6, 1.2, -21.6)
  })
}

/** A chain along a line of points. Each link is turned by a right angle against the next. */
function links(m: Mesh, points: readonly V3[], size = 1): void {
  m.paint('GOLD', iron)
  const long = 15 * size
  /** Distance from the last point to the next link. */
  let distance = 0
  let count = 0
  for (let i = 1; i < points.length; i++) {
    const [a, b] = [points[i - 1] as V3, points[i] as V3]
    const leg: V3 = [b[0] - a[0], b[1] - a[1], b[2] - a[2]]
    const length = Math.hypot(...leg)
    for (; distance < length; distance += long) {
      const t = distance / length
      const middle: V3 = [a[0] + leg[0] * t, a[1] + leg[1] * t, a[2] + leg[2] * t]
      const dir: V3 = [leg[0] / length, leg[1] / length, leg[2] / length]
      // two directions across the chain, for lying and for upright links
      const flat = Math.hypot(dir[0], dir[1]) || 1
      const side: V3 = flat < 0.2 ? [1, 0, 0] : [-dir[1] / flat, dir[0] / flat, 0]
      const up: V3 = [
        dir[1] * side[2] - dir[2] * side[1],
        dir[2] * side[0] - dir[0] * side[2],
        dir[0] * side[1] - dir[1] * side[0],
      ]
      const across = count++ % 2 ? side : up
      m.tube(
        Array.from({ length: 9 }, (_, k): V3 => {
          const s = (k / 8) * Math.PI * 2
          const [along, out] = [Math.cos(s) * long * 0.72, Math.sin(s) * 5.4 * size]
          return [
            middle[0] + dir[0] * along + across[0] * out,
            middle[1] + dir[1] * along + across[1] * out,
            middle[2] + dir[2] * along + across[2] * out,
          ]
        }),
        2.3 * size,
        5,
      )
    }
    distance -= length
  }
}

/** A magic seal in the floor: a glowing star between rings of signs. */
export function seal(
  m: Mesh,
  o: {
    radius: number
    color?: string
    /** Number of points of the star. */
    points?: number
  },
): void {
  const r = o.radius
  const glow = o.color ?? '#e0512e'
  const points = o.points ?? 8
  m.paint('STONE', '#57504f')
  ring(m, 0, r, 0.8)
  // rays of dark and light stone in turn
  for (let i = 0; i < points * 4; i++)
    m.at(0, 0, 1, ((i + 0.5) / points) * 90, 1, () => {
      const half = Math.tan(Math.PI / points / 4)
      const [from, to] = [r * 0.24, r * 0.66]
      m.paint('STONE', i % 2 ? '#8d837b' : '#6b6362')
      m.quad([from, -half * from, 0], [to, -half * to, 0], [to, half * to, 0], [from, half * from, 0])
    })
  m.paint('STONE', '#8f857c')
  ring(m, r * 0.7, r * 0.94, 1.1)
  ring(m, r * 0.08, r * 0.2, 1.1)
  m.paint('GOLD', '#a8813c')
  for (const edge of [1, 0.94, 0.7, 0.2]) ring(m, r * edge - 5, r * edge, 1.5)
  // the glowing star: each line goes to a tip nearly opposite, this many tips further on
  const step = Math.floor((points - 1) / 2)
  const tip = (k: number): [number, number] => {
    const a = (k / points) * Math.PI * 2 - Math.PI / 2
    return [Math.cos(a) * r * 0.62, Math.sin(a) * r * 0.62]
  }
  const thick = Math.max(3.4, r * 0.018)
  // first broad dark lines, then the glowing ones on top of them
  for (const [wide, z] of [
    [2.4, 1.6],
    [1, 2],
  ] as const) {
    if (wide > 1) m.paint('STONE', '#3b2f2e')
    else m.paint('GLOW', glow)
    for (const edge of [0.62, 0.24]) ring(m, r * edge - thick * wide * 0.5, r * edge + thick * wide * 0.5, z)
    for (let i = 0; i < points; i++) stroke(m, ...tip(i), ...tip(i + step), thick * wide, z)
  }
  // a ring of made-up characters, each turned towards the middle
  const words = Math.round(r / 12)
  for (let i = 0; i < words; i++)
    m.at(0, 0, 1.6, (i / words) * 360, 1, () => {
      // its distance from the middle of the seal, and half its size
      const [x, half] = [r * 0.82, r * 0.075]
      m.paint('PLAIN', i % 3 ? '#322d30' : '#7e2a1e')
      for (let k = -1; k < 2; k++)
        if (m.random() < 0.8)
          stroke(m, x + k * half * 0.7, -half * 0.8, x + k * half * 0.7, half * 0.8, half * 0.22, 0)
      stroke(m, x - half, (m.random() - 0.5) * half, x + half, (m.random() - 0.5) * half, half * 0.24, 0.1)
    })
}

/** An inner wall along x: stone below, then panels with windows or charms between pillars, and a beam over all. */
export function innerWall(
  m: Mesh,
  o: {
    length: number
    /** With stone slabs and bronze discs instead of windows and charms. */
    plain?: boolean
  },
): void {
  const h = 150
  const l = o.length / 2
  const stone = '#837a72'
  // the stone body, whose foot is deep in the ground
  m.paint('BLOCKS', stone)
  const side = (ax: number, ay: number, bx: number, by: number, top: number) =>
    m.quad([ax, ay, -50], [bx, by, -50], [bx, by, top], [ax, ay, top])
  side(-l, 16, l, 16, h)
  side(l, -16, -l, -16, h)
  side(l, 16, l, -16, h)
  side(-l, -16, -l, 16, h)
  m.paint('STONE', '#9a9086').box(-l - 4, -21, h, l + 4, 21, h + 11, 3)
  // between the pillars, windows and charms take turns
  const bays = Math.max(1, Math.round(o.length / 118))
  const bay = o.length / bays
  for (let i = 0; i < bays; i++) {
    const [a, b] = [-l + i * bay + 16, -l + (i + 1) * bay - 16]
    const mid = (a + b) / 2
    if (o.plain) {
      m.paint('STONE', '#6d655f').box(a + 6, 16, 34, b - 6, 18, h - 30, 1)
      m.paint('GOLD', '#a8813c').lump([mid, 18, h / 2 + 2], [15, 2.4, 15], { detail: 12 })
      continue
    }
    m.paint('PLASTER', '#b9a98a').quad([a, 17, 40], [b, 17, 40], [b, 17, h - 22], [a, 17, h - 22])
    const hasWindow = i % 2 === bays % 2
    if (hasWindow) {
      m.paint('LATTICE', '#54362a')
      m.quad([mid - 30, 18.4, 48], [mid + 30, 18.4, 48], [mid + 30, 18.4, h - 30], [mid - 30, 18.4, h - 30])
      m.paint('WOOD', '#5c3326')
        .box(mid - 34, 17, 44, mid + 34, 21, 48)
        .box(mid - 34, 17, h - 30, mid + 34, 21, h - 26)
    } else for (const s of [-1, 0, 1]) charm(m, mid + s * 20, 19, h - 38 - Math.abs(s) * 6, 1)
  }
  for (let i = 0; i <= bays; i++) {
    const x = -l + i * bay
    m.paint('STONE', colors.pale, 0.9).turned(x, 20, 0, [17, 0, 17, 8, 12, 14], 8, { faceted: true })
    m.paint('WOOD', lacquer).turned(x, 20, 12, [11, 0, 11, h - 34], 10)
  }
  m.paint('WOOD', '#2c5f66').box(-l, 16, h - 20, l, 27, h - 4, 2)
  m.paint('GOLD', colors.gold).box(-l, 27, h - 14, l, 28, h - 11)
}

/** A stone pillar with chains around it. */
export function chainedPillar(
  m: Mesh,
  o: {
    height?: number
    /** Half of the chain has come off the pillar. */
    free?: boolean
  },
): void {
  const h = o.height ?? 230
  m.paint('STONE', '#8b837b').turned(0, 0, 0, [46, 0, 46, 12, 36, 18, 34, 30, 26, 34], 8, { faceted: true })
  m.paint('BLOCKS', '#77706e').turned(0, 0, 30, [23, 0, 21, h - 44], 12)
  m.paint('GOLD', bronze)
  for (const z of [44, h * 0.5, h - 26]) m.turned(0, 0, z, [25, 0, 25.5, 9, 22, 11], 14)
  m.paint('STONE', '#8b837b').turned(0, 0, h - 14, [24, 0, 34, 9, 34, 18, 22, 24, 0, 30], 8, {
    faceted: true,
  })
  // the chain around the pillar
  const turns = o.free ? 1.2 : 2.4
  links(
    m,
    Array.from({ length: 40 }, (_, i): V3 => {
      const a = (i / 39) * turns * Math.PI * 2 + 0.4
      return [Math.cos(a) * 29, Math.sin(a) * 29, h * 0.84 - (i / 39) * h * (o.free ? 0.24 : 0.56)]
    }),
    1.1,
  )
  // the loose ends lie on the floor
  const out = o.free ? 96 : 74
  for (const s of [-1, 1])
    links(m, [
      [s * 24, 18, h * 0.42],
      [s * 40, 34, h * 0.16],
      [s * 56, 44, 5],
      [s * out, 50 + s * 8, 3],
    ])
  // paper charms
  for (const [x, z] of [
    [-9, h * 0.72],
    [10, h * 0.64],
    [-4, h * 0.44],
  ] as const)
    charm(m, x, 28, z, 1.05)
}

/** A heavy chain over a chasm, from one end of `length` to the other. */
export function chain(
  m: Mesh,
  o: {
    length: number
    /** Height of its ends. */
    high?: number
  },
): void {
  const l = o.length / 2
  const high = o.high ?? 130
  const sag = o.length * 0.16
  const pointAt = (t: number): V3 => [(t * 2 - 1) * l, 0, high - sag * (1 - (t * 2 - 1) ** 2)]
  links(
    m,
    Array.from({ length: 25 }, (_, i) => pointAt(i / 24)),
    1.7,
  )
  for (let i = 1; i < 6; i++) {
    const [x, , z] = pointAt(i / 6)
    charm(m, x, 0, z - 6, 1.15)
  }
}

/** A bronze bell in its frame. */
export function bell(m: Mesh, o: { color?: string }): void {
  m.paint('STONE', '#8b837b').box(-82, -26, 0, 82, 26, 9, 3)
  // the frame
  m.paint('WOOD', lacquer)
  for (const x of [-70, 70]) {
    m.tube([x, 0, 6, x, 0, 186], 8, 8)
    for (const y of [-22, 22]) m.tube([x, y, 8, x, 0, 62], 4.4, 6)
  }
  m.paint('WOOD', '#2c5f66').box(-88, -10, 172, 88, 10, 190, 3)
  m.paint('GOLD', colors.gold).box(-88, 10, 179, 88, 11, 183)
  for (const x of [-88, 88]) m.lump([x, 0, 181], [7, 9, 11], { detail: 8 })
  // the bell
  m.paint('GOLD', o.color ?? '#9c7a38')
  m.tube([-9, 0, 160, -6, 0, 170, 6, 0, 170, 9, 0, 160], 4, 6)
  m.turned(0, 0, 50, [44, 0, 45, 5, 39, 12, 36, 44, 35, 82, 28, 100, 14, 110, 0, 112], 22)
  m.paint('GOLD', '#c79b46')
  for (const [z, r] of [
    [66, 39.5],
    [98, 37.5],
    [128, 36],
  ] as const)
    m.turned(0, 0, z, [r, 0, r + 1.4, 2, r, 5], 22)
  for (let i = 0; i < 12; i++) {
    const a = (i / 12) * Math.PI * 2
    for (const z of [108, 119]) m.lump([Math.cos(a) * 37, Math.sin(a) * 37, z], [3, 3, 3], { detail: 6 })
  }
}

/** A bowl of fire on three legs. */
export function cresset(m: Mesh, o: { color?: string }): void {
  m.paint('STONE', '#8b837b').turned(0, 0, 0, [32, 0, 32, 7, 24, 11, 0, 11], 8, { faceted: true })
  m.paint('GOLD', bronze)
  for (let i = 0; i < 3; i++) {
    const a = (i / 3) * Math.PI * 2 + 0.5
    m.tube([Math.cos(a) * 22, Math.sin(a) * 22, 10, Math.cos(a) * 12, Math.sin(a) * 12, 38], [5, 4], 7)
    m.tube([Math.cos(a) * 12, Math.sin(a) * 12, 38, Math.cos(a) * 24, Math.sin(a) * 24, 60], [4, 6], 7)
  }
  m.turned(0, 0, 48, [8, 0, 26, 8, 34, 22, 38, 26, 32, 26, 20, 18], 16)
  m.paint('PLAIN', '#2c211d').turned(0, 0, 68, [30, 0, 0, 3], 14)
  // the flames: colour and brightness of the outer, middle and inner ones
  const shades: [string, number][] = o.color
    ? [
        [o.color, 0.62],
        [o.color, 0.85],
        ['#ffe2c4', 0.9],
      ]
    : [
        ['#c43c14', 1],
        ['#ff8a2c', 0.85],
        ['#ffc24a', 0.9],
      ]
  for (let i = 0; i < 15; i++) {
    // the outer ones are dark and low, the inner ones bright and high
    const near = Math.floor(i / 5)
    // the golden angle spreads them evenly
    const a = i * 2.4
    const far = (2 - near) * 9 + 3
    const high = 30 + near * 9 + m.random() * 16
    const [x, y] = [Math.cos(a) * far, Math.sin(a) * far]
    const lean = (m.random() - 0.5) * 14
    m.paint('GLOW', ...(shades[near] as [string, number]))
    m.tube(
      [x, y, 66, x * 1.15, y * 1.1, 66 + high * 0.34, x * 0.8 + lean, y * 0.7, 66 + high],
      [5, 7.5 - near, 0.3],
      7,
    )
  }
}

/** Shelves with books and scrolls; from `fallen` ones many have fallen out. */
export function bookshelf(m: Mesh, o: { fallen?: boolean }): void {
  const [w, d, h] = [66, 16, 148]
  const random = m.random
  // the shelf
  m.paint('WOOD', '#6a3f29')
  for (const x of [-w, w]) m.box(x - 4, -d, 0, x + 4, d, h, 1)
  m.paint('PLANKS', '#4c3023').quad([-w, -d + 2, 0], [w, -d + 2, 0], [w, -d + 2, h], [-w, -d + 2, h])
  m.paint('WOOD', '#7d4c31')
  const boards = [5, 40, 75, 110]
  for (const z of boards) m.box(-w, -d, z - 5, w, d + 1, z, 1)
  m.paint('WOOD', '#5b3324').box(-w - 8, -d - 3, h, w + 8, d + 6, h + 7, 2)
  // books and scrolls
  const covers = ['#35607a', '#8f3a33', '#d9caa2', '#4d7357', '#a77b3a', '#5b4a72']
  for (const z of boards)
    for (let x = -w + 7; x < w - 12; ) {
      const k = random()
      // a gap; on fallen shelves there are so many that no scrolls are left
      if (k < (o.fallen ? 0.4 : 0.12)) x += 14 + random() * 10
      else if (k < 0.36) {
        // scrolls, seen from their ends
        m.paint('PLAIN', '#dccb9f').tube([x + 5, -d + 4, z + 6, x + 5, d - 3, z + 6], 5, 8)
        m.paint('PLAIN', '#dccb9f').tube([x + 15, -d + 4, z + 6, x + 15, d - 3, z + 6], 5, 8)
        m.tube([x + 10, -d + 4, z + 15, x + 10, d - 3, z + 15], 5, 8)
        m.paint('WOOD', '#7e2a1e').tube([x + 10, d - 3, z + 15, x + 10, d, z + 15], 2, 6)
        x += 22
      } else {
        const thick = 5 + random() * 5
        const high = 19 + random() * 9
        m.paint('PLAIN', covers[Math.floor(random() * covers.length)] as string, 0.85 + random() * 0.2)
        m.box(x, -d + 4, z, x + thick, d - 4, z + high, 0.8)
        x += thick + 0.8
      }
    }
}

/** An iron cage; an open one has bent bars in front. */
export function cage(m: Mesh, o: { open?: boolean }): void {
  const [w, d, h] = [64, 44, 120]
  m.paint('STONE', '#7d756e').box(-w - 8, -d - 8, 0, w + 8, d + 8, 10, 3)
  m.paint('PLANKS', '#3f3431').box(-w, -d, 10, w, d, 12)
  m.paint('GOLD', iron)
  /** Bars in a row from one point to another. Bent ones are pushed apart, most of all in the middle. */
  const bars = (ax: number, ay: number, bx: number, by: number, count: number, { bent = false } = {}) => {
    for (let i = 0; i <= count; i++) {
      const [x, y] = [ax + ((bx - ax) * i) / count, ay + ((by - ay) * i) / count]
      const away = bent ? Math.sign(i - count / 2 || 1) * Math.max(0, 20 - Math.abs(i - count / 2) * 8) : 0
      m.tube([x, y, 10, x + away, y + (bent ? 7 : 0), h * 0.5, x, y, h], 3, 6)
    }
  }
  bars(-w, -d, w, -d, 8)
  bars(-w, -d, -w, d, 5)
  bars(w, -d, w, d, 5)
  bars(-w, d, w, d, 8, { bent: o.open === true })
  // the crossbars in front; an open cage has lost the lower one
  for (const z of o.open ? [h] : [h * 0.3, h]) m.box(-w - 4, d - 4, z - 4, w + 4, d + 4, z + 4, 1)
  m.box(-w - 4, -d - 4, h, w + 4, -d + 4, h + 7, 1)
  for (const x of [-w, w]) m.box(x - 4, -d, h, x + 4, d, h + 7, 1)
  m.paint('GOLD', '#4c494b')
  for (let i = 1; i < 8; i++) m.tube([-w + i * 16, -d, h + 4, -w + i * 16, d, h + 4], 2.6, 5)
  for (const x of o.open ? [-46, 48] : [-30, 2, 34]) charm(m, x, d + 4, h - 6, 1.1)
}

/** Broad steps to the next floor, between carved rails; a light shines at their top. */
export function stairway(m: Mesh, o: { width: number; color?: string }): void {
  const w = o.width / 2
  const count = 12
  const [deep, high] = [15, 10]
  const start = (count * deep) / 2
  const end = -start
  for (let i = 0; i < count; i++) {
    m.paint('STONE', '#a1978b', 0.92 + (i % 2) * 0.1)
    m.box(-w, end, 0, w, start - i * deep, (i + 1) * high, 2)
  }
  // rails in four blocks, each as long as three steps, with posts at both ends
  const top = count * high
  for (const s of [-1, 1]) {
    m.paint('BLOCKS', '#7f766f')
    for (let i = 0; i < 4; i++)
      m.box(s * w - 12, end, 0, s * w + 12, start - i * deep * 3 + 10, (i + 1) * high * 3 + 18, 3)
    m.paint('STONE', '#a1978b').box(s * w - 16, start - 2, 0, s * w + 16, start + 30, 58, 3)
    m.paint('GOLD', bronze).lump([s * w, start + 14, 72], [13, 13, 15], { detail: 10 })
    m.paint('WOOD', lacquer).tube([s * (w - 4), end - 8, 0, s * (w - 4), end - 8, top + 130], 11, 10)
  }
  // the doorway with its light
  m.paint('GLOW', o.color ?? '#ffd88a', 0.9)
  m.quad(
    [-w + 12, end - 14, top],
    [w - 12, end - 14, top],
    [w - 12, end - 14, top + 104],
    [-w + 12, end - 14, top + 104],
  )
  m.paint('WOOD', '#2c5f66').box(-w - 22, end - 18, top + 104, w + 22, end + 6, top + 124, 2)
  m.paint('GOLD', colors.gold).box(-w - 22, end + 6, top + 112, w + 22, end + 7, top + 116)
  m.paint('STONE', '#8b837b').box(-w - 28, end - 24, top + 124, w + 28, end + 10, top + 136, 3)
}

/** Paper charms on a cord between two posts. */
export function charms(m: Mesh, o: { length: number }): void {
  const l = o.length / 2
  for (const x of [-l, l]) {
    m.paint('STONE', '#8b837b').turned(x, 0, 0, [13, 0, 13, 8, 8, 12], 8, { faceted: true })
    m.paint('WOOD', lacquer).tube([x, 0, 8, x, 0, 104], 4.4, 7)
    m.paint('GOLD', colors.gold).turned(x, 0, 102, [5, 0, 6, 4, 0, 11], 8)
  }
  const pointAt = (t: number): V3 => [(t * 2 - 1) * l, 0, 96 - 22 * (1 - (t * 2 - 1) ** 2)]
  m.paint('CLOTH', '#a8352a').tube(
    Array.from({ length: 13 }, (_, i) => pointAt(i / 12)),
    2,
    5,
  )
  const count = Math.round(o.length / 24)
  for (let i = 1; i < count; i++) {
    const [x, y, z] = pointAt(i / count)
    charm(m, x, y, z, 0.95)
  }
}

/** A guardian cast in bronze, leaning on his sword. */
export function guardian(m: Mesh, o: { color?: string }): void {
  const c = o.color ?? '#96783f'
  m.paint('BLOCKS', '#7f766f').box(-38, -32, 0, 38, 32, 26, 3)
  m.paint('STONE', '#a1978b').box(-33, -27, 26, 33, 27, 33, 3)
  // the robe, arms and head
  m.paint('GOLD', c)
  m.turned(0, 0, 33, [25, 0, 22, 30, 17, 58, 22, 74, 26, 96, 20, 108, 8, 114], 14)
  for (const s of [-1, 1]) {
    m.lump([s * 27, 0, 134], [12, 12, 10], { detail: 9 })
    m.tube([s * 28, 0, 132, s * 33, 12, 112, s * 6, 27, 104], [8, 7, 5.5], 8)
  }
  m.lump([0, 2, 160], [13, 13, 15], { detail: 11 })
  m.turned(0, 1, 164, [15, 0, 15, 4, 11, 14, 4, 20, 2, 32, 0, 34], 12)
  // the sword, the belt and the glowing eyes
  m.paint('GOLD', '#c79b46')
  m.box(-3.4, 26, 34, 3.4, 29, 104, 1).box(-14, 25, 100, 14, 30, 104, 1)
  m.turned(0, 0, 88, [20, 0, 21, 3, 20, 6], 14)
  m.paint('GLOW', '#ff7a3c')
  for (const x of [-5, 5]) m.lump([x, 14.4, 161], [2, 1.4, 1.6], { detail: 5 })
}

/** Books and scrolls scattered on the floor. */
export function scrolls(m: Mesh, _: object): void {
  const random = m.random
  for (let i = 0; i < 5; i++)
    m.at((random() - 0.5) * 80, (random() - 0.5) * 50, 0, random() * 360, 1, () => {
      const isScroll = i % 2 === 1
      if (isScroll) {
        m.paint('PLAIN', '#e0d2a8').box(-12, -30, 0.4, 12, 22, 1.4)
        m.tube([-13, 24, 4, 13, 24, 4], 4, 8)
        m.paint('PLAIN', '#6a5a44')
        for (let k = 0; k < 3; k++) m.box(-8 + k * 7, -25, 1.4, -6 + k * 7, 14, 1.8)
      } else {
        m.paint('PLAIN', ['#35607a', '#8f3a33', '#4d7357'][i % 3] as string).box(-13, -9, 0, 13, 9, 5, 1)
        m.paint('PLAIN', '#dccb9f').box(-12, 8, 1, 12, 9.4, 4)
      }
    })
}
