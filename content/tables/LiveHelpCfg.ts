import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import type { LiveHelpRow } from '../../src/social/live/tables'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { charms } from '../progression'
import { rows } from '../rows'

/** Besides those that are played at home, all editions share the default rows. */
const editions = ['default', 'debug', 'local']

type Reward = Omit<LiveHelpRow, 'id' | 'pid'>
const some = (name: string, id: string, count: number): Reward => ({
  reward_txt: `${name}×${count}`,
  things: [[id, count]],
})

/** Each is worth about ten minutes of play: a nice surprise, and nobody is left behind without it. */
const rewards: Reward[] = [
  { reward_txt: '主播助力', luck: 60 },
  some('悟道丹', ITEM.insightPill, 10),
  some('钱袋', ITEM.purse, 5),
  some('绑定灵符', FAKE_ITEM.GOLD_BIND, charms(10)),
  some('强化石', materialOf('so_qianghua'), 20),
  some('灵羽', materialOf('so_chibang'), 10),
  some('兽灵丹', materialOf('so_chongwu'), 10),
  some('复活珠', ITEM.revivalPearl, 2),
]

export default rows(
  'LiveHelpCfg',
  { references: { things: 'ItemCfg' } },
  editions.flatMap((pid, edition) =>
    rewards.map((reward, i) => ({ id: edition * 100 + i + 1, pid, ...reward })),
  ),
)
