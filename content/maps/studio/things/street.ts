import { type Mesh, mix, rgb, unit, type V3 } from '../Mesh'
import { balustrade, colors, lantern, rail } from './buildings'
import { roof } from './roofs'

/** A market stall under a striped awning, with wares on its table. */
export function stall(m: Mesh, o: { color?: string; wares?: 'fruit' | 'cloth' | 'jars' | 'books' }): void {
  const r = m.random
  const [w, d] = [78, 44]
  m.paint('WOOD', '#7c5535')
  for (const x of [-w, w]) {
    m.tube(
      [
        [x, d, 0],
        [x, d, 142],
      ],
      4,
      7,
    )
    m.tube(
      [
        [x, -d, 0],
        [x, -d, 176],
      ],
      4,
      7,
    )
  }
  m.paint('STRIPES', o.color ?? '#b63f33')
  m.sheet(
    10,
    8,
    (u, v) => [
      (u * 2 - 1) * (w + 14),
      (v * 2 - 1) * (d + 16),
      184 - v * 44 - Math.sin(v * Math.PI) * 7 + Math.sin(u * Math.PI * 6) * 1.5,
    ],
    (u, v) => [u * 190, v * 120],
  )
  m.sheet(
    10,
    1,
    (u, v) => [(u * 2 - 1) * (w + 14), d + 16, 140 - v * (15 + 5 * Math.sin(u * Math.PI * 18))],
    (u, v) => [u * 190, v * 20],
  )
  m.paint('PLANKS', '#94693f').box(-w + 8, -8, 0, w - 8, d, 58, 2)
  m.paint('WOOD', '#a9794a').box(-w + 2, -14, 58, w - 2, d + 6, 64, 2)
  const across = (count: number, put: (x: number, i: number) => void) => {
    for (let i = 0; i < count; i++) put(-w + 20 + ((2 * w - 40) * i) / (count - 1), i)
  }
  if (o.wares === 'cloth')
    across(7, (x, i) => {
      m.paint(
        'CLOTH',
        ['#b8434f', '#3f7f9a', '#e0b04c', '#5f9a62', '#8a5aa0', '#e7d9bd', '#d77a45'][i] as string,
      )
      m.tube(
        [
          [x, -6, 71],
          [x, d - 4, 71],
        ],
        8,
        9,
      )
      m.tube(
        [
          [x + 6, -6, 84],
          [x + 6, d - 10, 84],
        ],
        7,
        9,
      )
    })
  else if (o.wares === 'jars')
    across(6, (x, i) => jar(m, x, 12 + (i % 2) * 14, 64, 0.55, i % 2 ? '#6f8f96' : '#a5603a'))
  else if (o.wares === 'books')
    across(6, (x, i) => {
      for (let k = 0; k < 3 + (i % 2); k++) {
        m.paint('PLAIN', ['#35607a', '#8f3a33', '#d9caa2'][(i + k) % 3] as string)
        m.box(x - 11, 4 + k, 64 + k * 6, x + 11, 30 + k, 69 + k * 6, 0.6)
      }
    })
  else
    across(4, (x, i) => {
      m.paint('STRAW', '#b08a52').turned(
        x,
        16,
        64,
        [
          [13, 0],
          [17, 11],
        ],
        12,
      )
      m.paint('PLAIN', ['#d8452f', '#e8a03a', '#8fb545', '#c65a8a'][i] as string)
      for (let k = 0; k < 13; k++) {
        const a = k * 2.4
        const far = Math.sqrt(k / 13) * 13
        m.lump([x + Math.cos(a) * far, 16 + Math.sin(a) * far, 79 - far * 0.35], [5, 5, 5], () => 1, 6)
      }
    })
  crate(m, w + 26, d - 4, 0, 30 + r() * 6)
  jar(m, -w - 24, d - 8, 0, 0.95, '#8a5236')
  lantern(m, w - 6, d + 14, 134, 0.8)
}

export function crate(m: Mesh, x: number, y: number, z: number, size: number): void {
  const s = size / 2
  m.paint('PLANKS', '#a67c4c').box(x - s, y - s, z, x + s, y + s, z + size * 0.86, 1.5)
  m.paint('WOOD', '#7a5430')
  for (const e of [-1, 1])
    m.box(x + e * (s - 2) - 3, y + s, z, x + e * (s - 2) + 3, y + s + 2, z + size * 0.86)
}

export function jar(m: Mesh, x: number, y: number, z: number, size: number, color: string): void {
  m.paint('PLAIN', color)
  m.turned(
    x,
    y,
    z,
    (
      [
        [11, 0],
        [19, 12],
        [20, 24],
        [13, 36],
        [10, 39],
        [12, 43],
        [9, 43],
      ] as const
    ).map(([r, h]) => [r * size, h * size]),
    14,
  )
  m.paint('CLOTH', '#b2352b').turned(
    x,
    y,
    z + 42 * size,
    [
      [12.5 * size, 0],
      [11 * size, 5 * size],
      [0, 8 * size],
    ],
    12,
  )
}

/** Crates, jars and sacks, as they stand at the side of a street. */
export function goods(m: Mesh, _: object): void {
  crate(m, -24, -8, 0, 42)
  crate(m, 20, -14, 0, 36)
  crate(m, -8, -14, 36, 30)
  jar(m, 52, 2, 0, 1, '#8d5537')
  jar(m, 34, 22, 0, 0.8, '#66868c')
  m.paint('CLOTH', '#cbb98f')
  m.lump([-56, 14, 14], [21, 16, 19], d => 1 + 0.1 * Math.sin(d[0] * 6), 9)
  m.lump([-22, 26, 12], [19, 15, 15], d => 1 + 0.1 * Math.sin(d[0] * 6 + 2), 9)
}

/** A stone lantern, or a wooden post from which red ones hang. */
export function lamp(m: Mesh, o: { stone?: boolean; color?: string }): void {
  if (o.stone) {
    m.paint('STONE', '#b9b6a8').turned(
      0,
      0,
      0,
      [
        [19, 0],
        [19, 7],
        [13, 11],
        [8, 16],
        [7, 52],
        [15, 60],
        [17, 66],
      ],
      6,
      true,
    )
    m.paint('GLOW', o.color ?? '#ffc86a').turned(
      0,
      0,
      66,
      [
        [10, 0],
        [10, 19],
      ],
      6,
      true,
    )
    m.paint('STONE', '#b9b6a8')
    for (let i = 0; i < 6; i++) {
      const a = ((i + 0.5) / 6) * Math.PI * 2
      m.tube(
        [
          [Math.cos(a) * 12, Math.sin(a) * 12, 66],
          [Math.cos(a) * 12, Math.sin(a) * 12, 86],
        ],
        2.4,
        5,
      )
    }
    m.turned(
      0,
      0,
      85,
      [
        [14, 0],
        [26, 3],
        [9, 17],
        [4, 20],
        [6, 26],
        [0, 34],
      ],
      6,
      true,
    )
    return
  }
  m.paint('STONE', colors.pale).turned(
    0,
    0,
    0,
    [
      [15, 0],
      [15, 9],
      [9, 13],
    ],
    8,
    true,
  )
  m.paint('WOOD', '#7a2f22').tube(
    [
      [0, 0, 8],
      [0, 0, 186],
    ],
    4.6,
    8,
  )
  m.tube(
    [
      [-36, 0, 172],
      [36, 0, 172],
    ],
    3,
    7,
  )
  m.paint('GOLD', colors.gold).turned(
    0,
    0,
    184,
    [
      [6, 0],
      [7, 5],
      [0, 13],
    ],
    8,
  )
  for (const x of [-32, 32]) lantern(m, x, 0, 170, 1.1)
}

export function well(m: Mesh, _: object): void {
  m.paint('BLOCKS', '#a5a294').turned(
    0,
    0,
    0,
    [
      [44, 0],
      [44, 34],
    ],
    16,
  )
  m.paint('STONE', colors.pale).turned(
    0,
    0,
    34,
    [
      [47, 0],
      [47, 7],
      [33, 7],
      [33, 0],
    ],
    16,
  )
  m.paint('PLAIN', '#1c3a44').turned(
    0,
    0,
    22,
    [
      [33, 0],
      [0, 0.1],
    ],
    16,
  )
  m.paint('WOOD', '#7a5332')
  for (const x of [-50, 50])
    m.tube(
      [
        [x, 0, 0],
        [x, 0, 122],
      ],
      4.5,
      7,
    )
  m.tube(
    [
      [-56, 0, 92],
      [56, 0, 92],
    ],
    4,
    7,
  )
  m.paint('STRAW', '#c9ac72').tube(
    [
      [0, 0, 92],
      [0, 0, 44],
    ],
    1.6,
    5,
  )
  m.paint('PLANKS', '#8a6040').turned(
    0,
    0,
    30,
    [
      [10, 0],
      [13, 18],
    ],
    10,
  )
  roof(m, { width: 110, depth: 46, z: 122, rise: 38, tiles: '#5b6a6c', hip: 0, ridge: 1.1, over: 18 })
}

/** A stone lion on its base. */
export function lion(m: Mesh, _: object): void {
  const c = '#bdb9aa'
  m.paint('BLOCKS', '#a4a193').box(-28, -34, 0, 28, 34, 34, 3)
  m.paint('STONE', c).box(-25, -31, 34, 25, 31, 41, 3)
  m.lump([0, -10, 64], [20, 23, 25], () => 1, 10)
  m.lump([0, 8, 76], [18, 17, 22], () => 1, 10)
  for (const x of [-12, 12]) {
    m.tube(
      [
        [x, 18, 72],
        [x, 23, 46],
        [x, 28, 43],
      ],
      [8, 7, 6.5],
      7,
    )
    m.lump([x * 1.5, -8, 52], [10, 17, 12], () => 1, 8)
  }
  m.lump([0, 15, 106], [19, 18, 18], () => 1, 10)
  for (let i = 0; i < 15; i++) {
    const a = (i / 15) * Math.PI * 2
    m.lump([Math.cos(a) * 20, 8, 105 + Math.sin(a) * 20], [7.5, 8, 7.5], () => 1, 6)
  }
  m.lump([0, 31, 101], [10, 8, 8], () => 1, 8)
  m.paint('PLAIN', '#4a4740')
  for (const x of [-7.5, 7.5]) m.lump([x, 31.5, 110], [2.6, 2.2, 2.9], () => 1, 5)
  m.box(-7, 37.5, 95.6, 7, 39, 97)
  m.paint('GOLD', '#d8a53e').lump([13, 30, 47], [8, 8, 8], () => 1, 8)
}

/** A bronze cauldron on three legs, in which incense burns. */
export function censer(m: Mesh, _: object): void {
  m.paint('STONE', colors.pale).turned(
    0,
    0,
    0,
    [
      [84, 0],
      [84, 10],
      [72, 13],
      [72, 24],
      [0, 24],
    ],
    8,
    true,
  )
  m.paint('GOLD', '#8d7338')
  for (let i = 0; i < 3; i++) {
    const a = (i / 3) * Math.PI * 2 + 0.5
    m.tube(
      [
        [Math.cos(a) * 32, Math.sin(a) * 32, 24],
        [Math.cos(a) * 37, Math.sin(a) * 37, 44],
        [Math.cos(a) * 30, Math.sin(a) * 30, 64],
      ],
      [8, 7, 10],
      8,
    )
  }
  m.turned(
    0,
    0,
    54,
    [
      [10, 0],
      [38, 7],
      [48, 24],
      [47, 42],
      [42, 50],
      [50, 54],
      [50, 61],
      [40, 61],
      [38, 50],
    ],
    20,
  )
  for (const x of [-1, 1])
    m.tube(
      [
        [x * 42, 0, 112],
        [x * 56, 0, 122],
        [x * 57, 0, 140],
        [x * 44, 0, 142],
      ],
      5,
      7,
    )
  m.paint('STRAW', '#c9bda0').turned(
    0,
    0,
    104,
    [
      [38, 0],
      [0, 5],
    ],
    14,
  )
  for (const [x, y] of [
    [-10, 0],
    [0, 5],
    [10, 0],
  ] as const) {
    m.paint('PLAIN', '#a5332b').tube(
      [
        [x, y, 106],
        [x, y, 134],
      ],
      1.7,
      5,
    )
    m.paint('GLOW', '#ff8a3c').lump([x, y, 135], [2.4, 2.4, 2.6], () => 1, 5)
  }
}

export function stele(m: Mesh, o: { broken?: boolean }): void {
  m.paint('STONE', '#8f8f86').box(-38, -20, 0, 38, 22, 17, 4)
  m.paint('STONE', '#a9a89d')
  if (o.broken) {
    m.at(0, 0, 14, 0, 1, () =>
      m
        .quad([-26, 8, 0], [26, 8, 0], [26, 8, 46], [-26, 8, 78])
        .quad([26, 8, 0], [26, -8, 0], [26, -8, 46], [26, 8, 46])
        .quad([-26, 8, 78], [26, 8, 46], [26, -8, 46], [-26, -8, 78]),
    )
    return
  }
  m.box(-26, -8, 14, 26, 8, 118, 3)
  m.paint('STONE', '#bcbaae').box(-32, -11, 114, 32, 11, 136, 6)
  m.paint('PLAIN', '#55584f')
  for (let i = 0; i < 3; i++)
    for (let k = 0; k < 5; k++) m.box(-17 + i * 14, 8, 32 + k * 16, -9 + i * 14, 8.8, 42 + k * 16)
}

export function banner(m: Mesh, o: { color?: string }): void {
  m.paint('STONE', '#a4a193').turned(
    0,
    0,
    0,
    [
      [12, 0],
      [10, 12],
      [0, 12],
    ],
    8,
    true,
  )
  m.paint('WOOD', '#6b4429').tube(
    [
      [0, 0, 0],
      [0, 0, 236],
    ],
    3.6,
    7,
  )
  m.tube(
    [
      [-4, 0, 224],
      [52, 0, 224],
    ],
    2.4,
    6,
  )
  m.paint('GOLD', colors.gold).turned(
    0,
    0,
    234,
    [
      [4, 0],
      [6, 6],
      [0, 20],
    ],
    8,
  )
  m.paint('CLOTH', o.color ?? '#a93226')
  const wave = (u: number, v: number): V3 => [
    6 + u * 44 + Math.sin(v * 4) * 5 * v,
    Math.sin(v * 5 + u) * 5 * v,
    222 - v * (124 - Math.abs(u - 0.5) * 34),
  ]
  m.sheet(6, 14, wave, (u, v) => [u * 44, v * 124])
  m.paint('GOLD', '#e3b34d')
  for (const y of [2, -2]) m.lump([28, y + 1, 176], [11, 0.8, 13], () => 1, 10)
}

export function tent(m: Mesh, o: { color?: string }): void {
  m.paint('CLOTH', o.color ?? '#c9b48a')
  const [l, w, h] = [86, 66, 112]
  for (const s of [-1, 1])
    m.sheet(
      8,
      8,
      (u, v) => [(u * 2 - 1) * l, s * w * (1 - v), h * v - Math.sin(v * Math.PI) * 9],
      (u, v) => [u * 170, v * 130],
    )
  m.paint('PLAIN', '#4a3a2a').quad([l - 8, w, 0], [l - 8, -w, 0], [l - 8, 0, h], [l - 8, 0, h])
  m.paint('CLOTH', o.color ?? '#c9b48a', 0.86)
    .quad([l, w, 0], [l, 14, 0], [l, 0, h], [l, 0, h])
    .quad([-l, w, 0], [-l, -w, 0], [-l, 0, h], [-l, 0, h])
  m.paint('WOOD', '#6b4a2c')
    .tube(
      [
        [-l - 8, 0, h],
        [l + 8, 0, h],
      ],
      3,
      6,
    )
    .tube(
      [
        [l, 0, 0],
        [l, 0, h + 12],
      ],
      3,
      6,
    )
}

/** Logs round a ring of stones: where the town sits together in the evening. */
export function hearth(m: Mesh, _: object): void {
  for (let i = 0; i < 13; i++) {
    const a = (i / 13) * Math.PI * 2
    m.paint('ROCK', '#8f897b', 0.85 + m.random() * 0.2)
    m.lump([Math.cos(a) * 42, Math.sin(a) * 42, 5], [11, 10, 9], () => 1, 7, true)
  }
  m.paint('PLAIN', '#3a332c').turned(
    0,
    0,
    0.4,
    [
      [36, 0],
      [0, 1],
    ],
    14,
  )
  for (let i = 0; i < 5; i++) {
    const a = (i / 5) * Math.PI * 2
    m.paint('BARK', '#5e4530').tube(
      [
        [Math.cos(a) * 32, Math.sin(a) * 32, 4],
        [Math.cos(a) * -4, Math.sin(a) * -4, 26],
      ],
      5,
      7,
    )
  }
}

export function logs(m: Mesh, _: object): void {
  for (const [y, z] of [
    [-13, 10],
    [9, 10],
    [-2, 28],
  ] as const) {
    m.paint('BARK', '#7a5a3c').tube(
      [
        [-52, y, z],
        [52, y, z],
      ],
      10.5,
      10,
    )
    m.paint('WOOD', '#d2ac74')
    for (const x of [-52, 52]) m.lump([x, y, z], [1, 10, 10], () => 1, 9)
  }
}

/** A fence or a balustrade along x. */
export function fence(m: Mesh, o: { length: number; stone?: boolean; color?: string }): void {
  const l = o.length / 2
  const posts = Math.max(1, Math.round(o.length / (o.stone ? 74 : 58)))
  if (o.stone) {
    balustrade(
      m,
      Array.from({ length: posts + 1 }, (_, i): V3 => [-l + (o.length * i) / posts, 0, 0]),
      o.color,
    )
    return
  }
  m.paint('WOOD', o.color ?? '#7d5c3d')
  for (let i = 0; i <= posts; i++) {
    const x = -l + (o.length * i) / posts
    m.tube(
      [
        [x, 0, 0],
        [x + (m.random() - 0.5) * 5, 0, 52 + m.random() * 7],
      ],
      [4.4, 3.6],
      7,
    )
  }
  for (const z of [21, 40])
    m.tube(
      [
        [-l, 3, z + m.random() * 4],
        [l, 3, z + m.random() * 4],
      ],
      2.8,
      6,
    )
}

export function hedge(m: Mesh, o: { length: number; color?: string }): void {
  const [dark, light] = [rgb('#2f5c2c'), rgb('#9cc457')]
  m.paint('PLAIN', dark).box(-o.length / 2, -13, 0, o.length / 2, 13, 36, 5)
  const r = m.random
  for (let i = 0; i < o.length * 3.2; i++) {
    const x = (r() - 0.5) * o.length
    const side = r()
    const at: V3 = side < 0.5 ? [x, 15, 3 + r() * 36] : [x, (r() - 0.5) * 30, 39 + r() * 5]
    m.paint('LEAF', mix(dark, light, side < 0.5 ? at[2] / 70 + r() * 0.3 : 0.5 + r() * 0.5))
    const a = r() * 6.3
    m.leaf(
      at,
      [Math.cos(a), 0.3, Math.sin(a)],
      [-Math.sin(a), 0.2, Math.cos(a)],
      11,
      7,
      side < 0.5 ? [0, 0.9, 0.4] : unit([0, 0.2, 1]),
    )
  }
}

export function boat(m: Mesh, _: object): void {
  m.paint('PLANKS', '#7b5535')
  const half = (t: number) => 27 * Math.sqrt(Math.max(0, 1 - Math.abs(t) ** 2.6))
  for (const s of [1, -1])
    m.sheet(
      16,
      3,
      (u, v) => {
        const t = u * 2 - 1
        return [t * 104, s * half(t) * (0.55 + 0.45 * v), -20 + v * 24 + Math.abs(t) ** 3 * 17]
      },
      (u, v) => [u * 210, v * 36],
    )
  m.paint('PLANKS', '#9a7148').sheet(
    12,
    1,
    (u, v) => {
      const t = (u * 2 - 1) * 0.92
      return [t * 104, half(t) * (1 - 2 * v) * 0.8, -9 + Math.abs(t) ** 3 * 12]
    },
    (u, v) => [v * 50, u * 200],
  )
  m.paint('STRAW', '#b3935a').sheet(
    10,
    12,
    (u, v) => [-42 + u * 78, Math.cos(v * Math.PI) * 27, 2 + Math.sin(v * Math.PI) * 44],
    (u, v) => [v * 100, u * 78],
  )
  lantern(m, 62, 0, 40, 0.8)
}

export { rail }
