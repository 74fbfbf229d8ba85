import { GameAPI } from '../../core/GameAPI'
import { first, type Id } from '../../core/rowQueries'

const starsOf = (type: Id): number =>
  GameAPI.me.xianQiData.findLast(entry => entry.type === Number(type))?.level ?? 0

/** The row of an artifact (仙器) at the player's star. */
export const getXianQiCfgByType = (type: Id) => first('XianQiLevelCfg', { star: starsOf(type), type })
/** The row of an artifact at its next star. */
export const nextXianQiCfg = (type: Id) => first('XianQiLevelCfg', { star: starsOf(type) + 1, type })
