import * as ways from '../grounds/ways'
import { rows } from '../rows'
import { placesOf, tree } from '../world/events'
import { boss, monster, references } from './MonsterCfg'

// They are as strong as those who come; what they have is reckoned when they fall.
/** Where the king comes. */
const [x, y] = placesOf(tree).hunts[1] ?? [0, 0]
const here = { mapId: tree.map, drops: [] }

export default rows('MonsterCfg', { references }, [
  monster(tree.thief, '黄金魔盗', 601128, tree.opens, {
    ...ways.swarms,
    view: 0,
    speed: 260,
    tough: 1.6,
    nameColor: '#ffcf3a',
    ...here,
  }),
  {
    ...boss(tree.king, '黄金魔盗王', 602123, tree.opens, [x, y], {
      ...ways.boss('fire', 'rain', 'charge', 'field')(3),
      ...here,
      view: 6,
    }),
    drops: [],
    rewards: [],
  },
])
