import '../growth/looks.css'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { UIBase } from '../../ui/panels/UIBase'
import Emblem from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { levelOf } from '../growth/growing'
import { soulAt } from './soul'
import { divineSoul, land, landFor } from './tracks'

const colors = ['#bfe8ff', '#9fe8b8', '#8ab8ff', '#c09aff', '#ffd27a', '#ff9a6a', '#ff7a8a']

/** The tab of the window with the lands. */
const LANDS_TAB = 0

/** The page of the divine soul (神魂), which can gain ten stars in each land. */
export default class ShenHunView extends UIBase {
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)
  readonly btn_next = this.button('btn_next', () =>
    EventUtils.instance.emit(EventType.SKIP_VEREDI_PANEL, LANDS_TAB),
  )

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: divineSoul,
      words: stars => {
        const { text, lit } = soulAt(stars, levelOf(land))
        return { name: '神魂', level: text, stars: lit, step: stars ? '升星' : '激活' }
      },
      // the first star of all begins a tier, too
      isNewTier: stars => stars % 10 === 1,
      afterDraw: (stars, { next }) => {
        const { tier } = soulAt(stars, levelOf(land))
        const neededLand = landFor(stars)
        const needsLand = next !== undefined && levelOf(land) < neededLand
        this.box.price.active = this.box.panel_star.active = next !== undefined && !needsLand
        this.btn_next.node.active = needsLand
        this.btn_next.text = `请前往第${neededLand}大陆提升`
        this.emblem.show({
          name: `第${tier}重神魂`,
          icon: 'spark-spirit',
          color: colors[(tier - 1) % colors.length] ?? '',
          words: next ? '每踏上一座神魔大陆，可再凝十星' : '',
        })
      },
    })
    EventProxy.create(this.node).addEvent(EventType.VEREDI_LEVEL_CHANGE, () => this.draw())
  }
  override draw(): void {
    this.box.draw()
  }
}
