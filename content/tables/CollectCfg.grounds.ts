import { chestOf, potionAt } from '../drops'
import { chestId, grounds, plantId } from '../grounds'
import { rows } from '../rows'
import { thing } from './CollectCfg'

const CHEST = 604103
const ORE = 604102

export default rows(
  'CollectCfg',
  { points: { mapId: 'MapCfg', drops: ['ItemCfg', 'EquipCfg'] } },
  grounds.flatMap(ground => {
    const { map, from, grows } = ground
    return [
      thing(map, plantId(ground), grows.name, grows.figure, 2000, [
        [grows.figure === ORE ? '250201' : '250101', 100],
        [potionAt(from), 50],
      ]),
      thing(map, chestId(ground), '宝箱', CHEST, 3000, chestOf(from)),
    ]
  }),
)
