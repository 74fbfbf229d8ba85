// Words to try out the sky tower.
import { layers } from '../../content/skyTower'
import { climbTo } from '../bosses/sky'
import { inWorld, type Words } from '../word'

export default {
  gmsky: {
    hint: '层数，通天塔已通过的层数',
    run: inWorld((player, cleared) =>
      climbTo(player, Math.max(0, Math.min(layers.length, Math.floor(Number(cleared)) || 0))),
    ),
  },
} satisfies Words
