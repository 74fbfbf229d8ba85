import { DataManager } from '../../config/DataManager'
import { LEVLE_FORMAT } from '../../config/enums'
import { UIPanel } from '../../ui/panels/UIPanel'
import Emblem from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { divineMight } from './tracks'

/** The window of divine might (神威): each level may bring a new title over the player's head. */
export default class ShenweiPanel extends UIPanel {
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: divineMight,
      words: level => ({
        name: '封号',
        level: `${level}${LEVLE_FORMAT.JI}`,
        step: level ? '晋升' : '受封',
      }),
      isNewTier: level => nameAt(level) !== nameAt(level - 1),
      afterDraw: (level, { next }) => {
        const nextName = next && nameAt(level + 1)
        this.emblem.show({
          name: level ? nameAt(level) : '尚无封号',
          effect: DataManager.getData('ShenweiCfg', Math.max(1, level))?.res ?? 0,
          words: '封号立于头顶，人人可见',
          note: nextName && nextName !== nameAt(level) ? `下一级晋为${nextName}` : '',
        })
      },
    })
  }
  override draw(): void {
    this.box.draw()
  }
}

const nameAt = (level: number): string =>
  level ? (DataManager.getData('ShenweiCfg', level)?.name ?? '') : ''
