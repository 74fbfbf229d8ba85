import { DataManager } from '../../config/DataManager'
import { LEVLE_FORMAT } from '../../config/enums'
import { UIPanel } from '../../ui/panels/UIPanel'
import Emblem from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { dragonSoul } from './tracks'

/** The soul of a dragon: the form that it has, and the way to the next level. */
export default class LongHunPanel extends UIPanel {
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: dragonSoul,
      wish: level => ({ intValue: level + 1 }),
      words: level => ({
        name: '龙魂',
        level: level ? `${level}${LEVLE_FORMAT.JI}` : '',
        step: level ? '升级' : '唤醒',
      }),
      isNewTier: level => formAt(level)?.name !== formAt(level - 1)?.name,
      drawn: (level, { next }) => {
        const { name = '', icon, words = '' } = formAt(level) ?? {}
        const following = next && formAt(level + 1)?.name
        this.emblem.show({
          name: level ? name : '龙魂未醒',
          ...(icon && { icon }),
          color: level ? '#f2c14e' : '#6d7a78',
          words,
          more: level && following && following !== name ? `下一级化为${following}` : '',
        })
      },
    })
  }
  override draw(): void {
    this.box.draw()
  }
}

const formAt = (level: number) => DataManager.getData('LongHunCfg', level)
