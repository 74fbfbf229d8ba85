import '../growth/looks.css'
import { UIBase } from '../../ui/panels/UIBase'
import Emblem from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { showForms } from './showForms'
import { jadeSeal } from './tracks'

/** The page of the jade seal (玉玺), which takes a new form every few levels. */
export default class YuxiPanel extends UIBase {
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)

  override onLoad(): void {
    super.onLoad()
    showForms(this, jadeSeal, { name: '玉玺', first: '雕琢', asleep: '璞玉未琢', color: '#8fe8c0' })
  }
  override draw(): void {
    this.box.draw()
  }
}
