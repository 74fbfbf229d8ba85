import { rows } from '../rows'
import { layers } from '../skyTower'

export default rows(
  'TongTianTaCfg',
  { key: ['index'], points: { reward: ['ItemCfg', 'EquipCfg'] } },
  layers.map(({ index, attack, land, reward }) => ({
    index,
    vereDiAttack: attack,
    vereDiLand: land,
    reward: [...reward],
  })),
)
