// The titles of divine might (神威): a new one every five levels.
import { blue, gold, green, red, type TitleArt, violet } from '../character/titles'

const art = (id: number, name: string, rank: TitleArt['rank'], colors: TitleArt['colors']): TitleArt => ({
  id,
  name,
  rank,
  colors,
})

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
