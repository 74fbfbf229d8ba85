// The rings of the primal spirit (元神), gained one after the other.
import type { TrackLevel } from '../track'
import primalSpirit from '../tracks/primalSpirit'

const names =
  '初心 凝神 守一 通明 归元 洞虚 御风 逐月 摘星 凌霄 九幽 太清 上清 玉清 无极 混元 鸿蒙 造化 天衍 大罗'.split(
    ' ',
  )

const trackLevels = primalSpirit.rows(trackLevel => trackLevel)
const ringOf = (name: string, i: number) => {
  const lv = i + 1
  // the level before the ring, which has the price of the ring
  const before = trackLevels[i] as TrackLevel
  return {
    lv,
    name: `${name}环`,
    id: `YS${String(lv).padStart(2, '0')}`,
    gives: (trackLevels[lv] as TrackLevel).gives,
    // the first ring costs one piece of the material
    items: before.price ?? [[primalSpirit.material.id, 1] as [string, number]],
    needLv: before.due,
    // from the fifth ring on, each needs one more rebirth
    needZsLevel: Math.max(0, lv - 4),
    // the quality rises every four rings
    quality: Math.min(7, 2 + Math.floor(i / 4)),
  }
}
export const rings = names.map(ringOf)
