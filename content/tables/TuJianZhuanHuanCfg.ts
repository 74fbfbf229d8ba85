import { cards } from '../cultivation/codex'
import { charms } from '../progression'
import { rows } from '../rows'

/** What a card costs for which one chooses, and one that comes by chance, in minutes of hunting. */
const [CHOSEN, CHANCE, BOSS] = [2, 0.75, 4]

// into another one of its grade; bosses become bosses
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
    money: charms(CHOSEN * (isBoss ? BOSS : 1)),
    moneyRandom: charms(CHANCE * (isBoss ? BOSS : 1)),
  })),
)
