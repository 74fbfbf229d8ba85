import { GameAPI } from '../../core/GameAPI'
import { first, type Id } from '../../core/rowQueries'

export function getXianQiCfgByType(type: Id, next = false, atLeast1 = false) {
  const own =
    GameAPI.selfData?.xianQiData.findLast((entry: { type: number }) => entry.type === Number(type))?.level ??
    0
  const star = (own || (atLeast1 ? 1 : 0)) + (next ? 1 : 0)
  return first('XianQiLevelCfg', { star, type })
}
