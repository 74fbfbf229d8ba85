// The conversion of a card of the codex into another one of its grade (图鉴转化). Bosses' cards become bosses' cards.
import { cards } from '../cultivation/codex'
import { charms } from '../progression'
import { rows } from '../rows'

// prices in minutes of hunting, for a card that the player chooses, and for a random one
const CHOSEN = 2
const RANDOM = 0.75
/** Bosses' cards cost this many times as much. */
const BOSS_FACTOR = 4

export default rows(
  'TuJianZhuanHuanCfg',
  { key: ['itemId'], references: { itemId: 'ItemCfg', targetId: 'TuJianZhuanHuanCfg' } },
  cards.map(({ id, name, grade, isBoss }, index) => ({
    itemId: id,
    id,
    name,
    targetId: cards.flatMap(card =>
      card.grade === grade && card.isBoss === isBoss && card.id !== id ? card.id : [],
    ),
    index,
    money: charms(CHOSEN * (isBoss ? BOSS_FACTOR : 1)),
    moneyRandom: charms(RANDOM * (isBoss ? BOSS_FACTOR : 1)),
  })),
)
