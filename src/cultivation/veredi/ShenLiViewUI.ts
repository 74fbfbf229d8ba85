import '../growth/looks.css'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST, LEVLE_FORMAT } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { UIBase } from '../../ui/panels/UIBase'
import Emblem from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { divinePower } from './tracks'

const textAt = (level: number): string => DataManager.getData('ShenLiCfg', level)?.descStr ?? ''

/** The page of divine power (神力). */
export default class ShenLiView extends UIBase {
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: divinePower,
      words: level => ({ name: '神力', level: `${level}${LEVLE_FORMAT.JI}`, step: level ? '锤炼' : '激活' }),
      afterDraw: level => {
        // five levels share a name, so one of the next five has another
        const next = [1, 2, 3, 4, 5].map(by => textAt(level + by)).find(text => text !== textAt(level))
        this.emblem.show({
          name: textAt(level),
          icon: 'thor-fist',
          color: '#ffb07a',
          words: next ? `下一重：${HtmlUtils.setColor(next, COLOR_CONST.GREEN)}` : '',
        })
      },
    })
  }
  override draw(): void {
    this.box.draw()
  }
}
