import '../growth/looks.css'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST, LEVLE_FORMAT } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { UIBase } from '../../ui/panels/UIBase'
import Emblem, { type Emblazoned } from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { land } from './tracks'

/** The picture of each land. The first one is the world of men, before any land is reached. */
const sights: readonly Pick<Emblazoned, 'icon' | 'color'>[] = [
  { icon: 'magic-portal', color: '#c9b6ff' },
  { icon: 'ghost', color: '#9fd8c8' },
  { icon: 'devil-mask', color: '#ff8a7a' },
  { icon: 'volcano', color: '#ff9a4a' },
  { icon: 'frozen-orb', color: '#9fd8ff' },
  { icon: 'lightning-storm', color: '#ffe27a' },
  { icon: 'tornado', color: '#bfe8d8' },
  { icon: 'evil-moon', color: '#ff6a6a' },
  { icon: 'falling-star', color: '#ffd9a0' },
  { icon: 'pagoda', color: '#f2d48a' },
  { icon: 'angel-wings', color: '#c09aff' },
]

/** The picture of a land. After the last one they begin again with that of the first land. */
const sightOf = (level: number) => (level ? sights[((level - 1) % (sights.length - 1)) + 1] : sights[0])

/** The page of the lands of gods and demons (神魔大陆), reached one after the other. */
export default class VereDiView extends UIBase {
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: land,
      words: level => ({
        name: '神魔大陆',
        level: `${level}${LEVLE_FORMAT.JIE}`,
        step: level ? '前往下一大陆' : '踏入神魔大陆',
      }),
      // each land counts as a new tier
      isNewTier: () => true,
      afterDraw: level => {
        const { name = '', descStr = '' } = DataManager.getData('VereDiCfg', level) ?? {}
        this.emblem.show({
          name: level ? `第${level}大陆·${name}` : name,
          ...sightOf(level),
          words: HtmlUtils.setColor(descStr, COLOR_CONST.GREEN),
        })
      },
    })
  }
  override draw(): void {
    this.box.draw()
  }
}
