// The levels of the primal spirit (元神), with the price of the next one.
import { rings } from '../cultivation/rings'
import { rows } from '../rows'

export default rows(
  'YuanShenCfg',
  { key: ['lv'], references: { items: 'ItemCfg', equip: 'EquipCfg' } },
  rings.map(({ lv, name, id, items, needLv, needZsLevel }) => ({
    lv,
    equip: id,
    items,
    needLv,
    needZsLevel,
    openDays: 1,
    desc: `元神化作${name}，护持真身。`,
  })),
)
