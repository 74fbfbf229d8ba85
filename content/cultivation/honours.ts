// The titles of divine might (神威): a new one every five levels.
import type { TitleArt } from '../character/titles'

const art = (id: number, name: string, rank: TitleArt['rank'], colors: TitleArt['colors']): TitleArt => ({
  id,
  name,
  rank,
  colors,
})
const green = ['#14503c', '#7fe0b0', '#f4fff0'] as const
const blue = ['#173a7c', '#7fc4ff', '#f2fbff'] as const
const violet = ['#43187c', '#cf8aff', '#fff0ff'] as const
const gold = ['#7c3410', '#ffc24a', '#fff6c8'] as const
const red = ['#8a0f1c', '#ff9a4a', '#fff0b8'] as const

/** The number of levels with the same title. */
export const LEVELS = 5
export const honours: readonly TitleArt[] = [
  art(1101, '什长', 0, green),
  art(1102, '百夫长', 0, green),
  art(1103, '校尉', 0, blue),
  art(1104, '都尉', 1, blue),
  art(1105, '中郎将', 1, violet),
  art(1106, '车骑将军', 1, violet),
  art(1107, '镇国侯', 2, gold),
  art(1108, '定国公', 2, gold),
  art(1109, '武安王', 2, red),
  art(1110, '人间战神', 3, red),
]
