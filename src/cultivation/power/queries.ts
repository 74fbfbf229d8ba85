// Rows of the artifacts (仙器), at the player's star and at the next one.
import { GameAPI } from '../../core/GameAPI'
import { first, type Id } from '../../core/rowQueries'

const starsOf = (type: Id): number =>
  GameAPI.me.xianQiData.findLast(entry => entry.type === Number(type))?.level ?? 0

export const getXianQiCfgByType = (type: Id) => first('XianQiLevelCfg', { star: starsOf(type), type })
export const nextXianQiCfg = (type: Id) => first('XianQiLevelCfg', { star: starsOf(type) + 1, type })
