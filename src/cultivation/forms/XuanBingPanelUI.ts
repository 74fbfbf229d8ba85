import '../growth/looks.css'
import { UIBase } from '../../ui/panels/UIBase'
import Emblem from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { showForms } from './showForms'
import { mysticBlade } from './tracks'

/** The page of the mystic blade (玄兵), which takes a new form every few levels. */
export default class XuanBingPanel extends UIBase {
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)

  override onLoad(): void {
    super.onLoad()
    showForms(this, mysticBlade, { name: '玄兵', first: '铸炼', asleep: '玄兵未成', color: '#a8e4ff' })
  }
  override draw(): void {
    this.box.draw()
  }
}
