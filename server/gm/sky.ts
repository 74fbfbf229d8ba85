// Words to try out the sky tower.
import { layers } from '../../content/bosses/skyTower'
import { inWorld, type Words } from '../base/gmWord'
import { climbTo } from '../bosses/sky'

export default {
  gmsky: {
    hint: '层数，通天塔已通过的层数',
    run: inWorld((player, cleared) =>
      climbTo(player, Math.max(0, Math.min(layers.length, Math.floor(Number(cleared)) || 0))),
    ),
  },
} satisfies Words
