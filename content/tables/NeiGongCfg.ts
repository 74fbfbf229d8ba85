// The levels of inner power (内功), with the price of the next one.
import { rows } from '../rows'
import innerPower from '../tracks/innerPower'

/** Stars of a phase. */
const STARS = 10
const phase = (level: number): number => Math.max(1, Math.ceil(level / STARS))
/** The price of the first step as a share of the usual one, so that players can begin at once. */
const BEGINNING = 0.1

export default rows(
  'NeiGongCfg',
  { key: ['level'], references: { needItem: 'ItemCfg' } },
  innerPower.rows(({ level, gives, price, coins, due }) => ({
    level,
    jieLv: phase(level),
    star: level && level - (phase(level) - 1) * STARS,
    costMoney: level ? 0 : Math.round(coins * BEGINNING),
    needLv: due,
    // the skill of `SkillCfg.inner.ts`, whose icon the window shows
    magics1Pars: ['1500001'],
    desc: `真气行遍第${phase(level)}重经脉，筋骨与气血皆有所长。`,
    magicAttr: gives.magic,
    magicAttrPars: gives.magicPars,
    ...(price && { needItem: price }),
  })),
)
