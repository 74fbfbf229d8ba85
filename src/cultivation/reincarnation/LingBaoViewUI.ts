import '../growth/looks.css'
import { DataManager } from '../../config/DataManager'
import { LEVLE_FORMAT } from '../../config/enums'
import { UIBase } from '../../ui/panels/UIBase'
import Emblem from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { spiritTreasure } from './tracks'

/** The picture of the treasure at each stage. */
const shapes = [
  'magic-lamp',
  'ringing-bell',
  'mirror-mirror',
  'wax-seal',
  'gong',
  'cauldron',
  'pearl-necklace',
  'yin-yang',
  'holy-grail',
  'pagoda',
]

/** The stage with that many stars. Every ten stars begin a new one, up to the last. */
const stageAt = (stars: number): number => (stars ? Math.min(shapes.length, Math.floor(stars / 10) + 1) : 0)

/** The page of the spirit treasure (灵宝), raised star by star. */
export default class LingBaoView extends UIBase {
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: spiritTreasure,
      words: stars => ({
        name: '灵宝',
        level: `${stageAt(stars)}${LEVLE_FORMAT.JIE}`,
        stars: stars % 10,
        step: stars ? '温养' : '激活',
      }),
      isNewTier: stars => stageAt(stars) > stageAt(stars - 1),
      afterDraw: stars => {
        const { currentPutOn = '', nextPutOn = '' } = DataManager.getData('LingBaoCfg', stars) ?? {}
        const icon = shapes[Math.max(1, stageAt(stars)) - 1] ?? ''
        this.emblem.show({ name: '本命灵宝', icon, words: currentPutOn, note: nextPutOn })
      },
    })
  }
  override draw(): void {
    this.box.draw()
  }
}
