// The thieves of the golden tree (黄金神树) and their king. The server makes them as strong as the players who come, and
// draws their drops when they fall.
import * as ways from '../grounds/ways'
import { rows } from '../rows'
import { goldenTree, placesOf } from '../world/events'
import { boss, monster, references } from './MonsterCfg'

/** The king calls monsters of this tier for help. */
const HELP_TIER = 3
/** The cell where the king appears. */
const [x, y] = placesOf(goldenTree).hunts[1] ?? [0, 0]
const common = { mapId: goldenTree.map, drops: [] }

export default rows('MonsterCfg', { references }, [
  monster(goldenTree.thief, '黄金魔盗', 601128, goldenTree.opens, {
    ...ways.swarms,
    view: 0,
    speed: 260,
    tough: 1.6,
    nameColor: '#ffcf3a',
    ...common,
  }),
  boss(goldenTree.king, '黄金魔盗王', 602123, goldenTree.opens, [x, y], {
    ...ways.boss('fire', 'rain', 'charge', 'field')(HELP_TIER),
    ...common,
    view: 6,
  }),
])
