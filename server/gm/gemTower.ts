// Words to try out the gem tower.
import { gemTower } from '../../content/bosses/gemTower'
import { inWorld, type Words } from '../base/gmWord'
import { climbTo } from '../bosses/gemtower/tower'

export default {
  gmfloor: {
    hint: '宝石塔层数，不写则塔顶',
    run: inWorld((player, floor) =>
      climbTo(player, Math.min(gemTower.top, Math.max(1, Math.trunc(Number(floor)) || gemTower.top))),
    ),
  },
} satisfies Words
