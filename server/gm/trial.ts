// Words to try out the trial tower.
import { floors } from '../../content/bosses/trial'
import { monstersOn } from '../base/fights/lairs'
import { inWorld, type Words } from '../base/gmWord'
import { climbTo } from '../bosses/trial'
import { wound } from '../world/hits'

export default {
  gmtower: {
    hint: '层数，天关今日已通过的层数',
    run: inWorld((player, floor) =>
      climbTo(player, Math.max(0, Math.min(floors.length, Math.floor(Number(floor)) || 0))),
    ),
  },
  gmfell: {
    hint: '击败本地图的所有妖兽',
    run: inWorld(player => {
      for (const one of monstersOn(player.region)) wound(player, one, one.hp)
    }),
  },
} satisfies Words
