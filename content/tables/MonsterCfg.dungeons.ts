// The monsters and bosses of the cross-server dungeons (跨服副本), at the strength for the lowest level. They drop nothing,
// since everybody gets a prize in the end.
import { dungeons, gathering } from '../bosses/dungeons'
import { tierAt } from '../drops'
import { rows } from '../rows'
import { boss, ELITE, monster, references } from './MonsterCfg'

const { opens } = gathering
/** The bosses call monsters of this tier for help. */
const tier = tierAt(opens)

export default rows(
  'MonsterCfg',
  { references },
  dungeons.flatMap(({ map: mapId, stages }) =>
    stages.map(stage => {
      const { id, name, figure, place: at } = stage
      const common = { mapId, drops: [] }
      if ('count' in stage) return monster(id, name, figure, opens, { ...stage.way, view: 5, ...common })
      const lord = boss(id, name, figure, opens, [...at], { ...stage.way(tier), ...common })
      return { ...lord, maxHp: Math.round(lord.maxHp * stage.life), quality: ELITE }
    }),
  ),
)
