// The cross-server dungeons (跨服副本), as the page of their rooms lists them.
import type { Row } from '../../src/config/tables'
import { dungeons, ROOM_SIZE } from '../bosses/dungeons'
import { rows } from '../rows'

export default rows(
  'KuaFuFuBenCfg',
  { references: { id: 'MapCfg', rewards: 'ItemCfg' } },
  dungeons.map(
    ({ map, name, desc, from, banner, stages, prizes, attack }): Row<'KuaFuFuBenCfg'> => ({
      id: map,
      name,
      desc,
      grade: `${from}级`,
      is_open: 1,
      count: ROOM_SIZE,
      bg_name: banner,
      icon_name: String(stages.at(-1)?.figure),
      room_name: `${name}小队`,
      att_limit: attack,
      rewards: prizes.map(([item, , count = 1]) => [item, count]),
    }),
  ),
)
