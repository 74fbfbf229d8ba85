import { dungeons, gathering } from '../bosses/dungeons'
import { rows } from '../rows'
import { boss, monster, references } from './MonsterCfg'

const { opens } = gathering
const tier = Math.ceil(opens / 10)
/** No boss for the world's news, nor for a guild's bounty. */
const STRONG = 2

// As they are for the first who may come; they leave nothing, since everybody has a prize in the end.
export default rows(
  'MonsterCfg',
  { references },
  dungeons.flatMap(({ map: mapId, stages }) =>
    stages.map(stage => {
      const { id, name, at } = stage
      const here = { mapId, drops: [] }
      const figure = stage.figure
      if ('count' in stage) return monster(id, name, figure, opens, { ...stage.way, view: 5, ...here })
      const lord = boss(id, name, figure, opens, [...at], { ...stage.way(tier), ...here })
      const maxHp = Math.round(lord.maxHp * stage.life)
      return { ...lord, ...here, maxHp, rewards: [], quality: STRONG }
    }),
  ),
)
