// The hidden weapons (暗器): the price and the gains of each, and its daily reward.
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { materialOf } from '../materials'
import { charms, coins } from '../progression'
import { rows } from '../rows'
import type { TrackLevel } from '../track'
import hiddenWeapon from '../tracks/hiddenWeapon'

const names = '柳叶镖 梅花针 透骨钉 金钱镖 子午梭 断魂索 飞燕轮 千羽翎 骤雨针 素女泪'.split(' ')
const levels = hiddenWeapon.rows(level => level)

export default rows(
  'AnQiCfg',
  { key: ['id'], references: { needItem: 'ItemCfg', reward: 'ItemCfg' } },
  names.map((name, i) => {
    const id = i + 1
    // each row has the price of the next weapon, and what the player has gained so far
    const { price = [], due } = levels[i] as TrackLevel
    /** The percentage of the damage that ignores armour. */
    const venom = id / 2
    return {
      id,
      name,
      rolelv: due,
      needItem: price,
      ...(levels[id] as TrackLevel).gives,
      venom,
      skill_desc: `淬毒：每次攻击的${venom}%化为剧毒，护甲无法抵挡`,
      reward: [
        [FAKE_ITEM.GOLD_BIND, charms(2 + i)],
        [materialOf('so_anqi'), 2 + i],
        [FAKE_ITEM.MONEY_BIND, coins(5, due)],
      ],
    }
  }),
)
