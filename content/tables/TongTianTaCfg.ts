import { PATTERN } from '../../src/bosses/sky/pattern'
import { layers, TOP } from '../bosses/skyTower'
import { rows } from '../rows'

export default rows(
  'TongTianTaCfg',
  { key: ['index'], references: { reward: ['ItemCfg', 'EquipCfg'] } },
  layers.map(({ index, attack, land, reward }) => ({
    index,
    vereDiAttack: attack,
    vereDiLand: land,
    // a state comes with the last one, and no thing
    reward: index === TOP ? [[PATTERN.item, 1], ...reward] : [...reward],
  })),
)
