// The people in the camps of the hunting grounds.
import { grounds } from '../grounds'
import { rows } from '../rows'
import { npc } from './NpcCfg'

export default rows(
  'NpcCfg',
  { references: { mapId: 'MapCfg', npcFun: 'NpcFunCfg' } },
  grounds.flatMap(({ map, people, places }) =>
    people.flatMap(({ name, figure, title }, i) => {
      const [x, y] = places.camp[i] ?? []
      return x && y ? [npc(`${map}00${i + 1}`, name, figure, x, y, 'f_talk', { title })] : []
    }),
  ),
)
