// The layers of the sky tower (通天塔), with their conditions and rewards.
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
    // the first reward of the last layer isn't a real item: it describes the buff that players get for it
    reward: index === TOP ? [[PATTERN.item, 1], ...reward] : [...reward],
  })),
)
