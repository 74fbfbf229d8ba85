import { PATTERN } from '../../src/bosses/sky/pattern'
import { rows } from '../rows'
import { layers, TOP } from '../skyTower'

export default rows(
  'TongTianTaCfg',
  { key: ['index'], points: { reward: ['ItemCfg', 'EquipCfg'] } },
  layers.map(({ index, attack, land, reward }) => ({
    index,
    vereDiAttack: attack,
    vereDiLand: land,
    // a state comes with the last one, and no thing
    reward: index === TOP ? [[PATTERN.item, 1], ...reward] : [...reward],
  })),
)
