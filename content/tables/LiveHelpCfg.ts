// The gifts that streamers can give to players (主播福利).
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import type { LiveHelpRow } from '../../src/social/live/tables'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { charms } from '../progression'
import { rows } from '../rows'

/** The editions with rows of their own. All others use the default ones. */
const editions = ['default', 'debug', 'local']

type Reward = Omit<LiveHelpRow, 'id' | 'pid'>
const itemReward = (name: string, id: string, count: number): Reward => ({
  reward_txt: `${name}×${count}`,
  things: [[id, count]],
})

/** Each is worth about ten minutes of play: a nice surprise, but no disadvantage for players without it. */
const rewards: Reward[] = [
  { reward_txt: '主播助力', luck: 60 },
  itemReward('悟道丹', ITEM.insightPill, 10),
  itemReward('钱袋', ITEM.purse, 5),
  itemReward('绑定灵符', FAKE_ITEM.GOLD_BIND, charms(10)),
  itemReward('强化石', materialOf('so_qianghua'), 20),
  itemReward('灵羽', materialOf('so_chibang'), 10),
  itemReward('兽灵丹', materialOf('so_chongwu'), 10),
  itemReward('复活珠', ITEM.revivalPearl, 2),
]

export default rows(
  'LiveHelpCfg',
  { references: { things: 'ItemCfg' } },
  editions.flatMap((pid, edition) =>
    rewards.map((reward, i) => ({ id: edition * 100 + i + 1, pid, ...reward })),
  ),
)
