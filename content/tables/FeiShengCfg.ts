// The levels of ascension (飞升).
import { exp, HIGHEST_LEVEL, minutesOfLevel } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'
import ascension from '../tracks/ascension'

/** The levels of a realm. */
const STEPS = 10
const realms = '凡胎 地仙 天仙 真仙 玄仙 金仙'.split(' ')
const numbers = '一二三四五六七八九十'
const realmAt = (level: number): string =>
  level ? `${realms[Math.ceil(level / STEPS)]}${numbers[(level - 1) % STEPS]}重` : (realms[0] ?? '')

/** The price of an ascension as a share of the experience for a character's level. */
const EXP_SHARE = 0.04

export default rows(
  'FeiShengCfg',
  { key: ['level'], references: { needItem: 'ItemCfg' } },
  ascension.rows(({ level, gives, price, due }) => ({
    level,
    // all ascensions after the first cost experience, and so perhaps a level. They need one level more than the system,
    // which is then still open
    rolelv: Math.min(HIGHEST_LEVEL, Math.max(due, systems.so_feisheng.opens + Number(level > 0))),
    needExp: price ? exp(minutesOfLevel(due) * EXP_SHARE, due) : 0,
    descStr: realmAt(level),
    ...gives,
    ...(price && { needItem: price }),
  })),
)
