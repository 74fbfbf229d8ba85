import { PiecesPage } from '../levels/PiecesPage'
import { ENCHANTED } from '../levels/RaisingPage'
import { tracks } from '../levels/tracks'

const rules = '1.炼宝的对象是灵宝装备位，没有穿戴灵宝时无法炼宝\n2.炼宝不会失败，灵宝更换后炼宝属性不会消失'

/** The page on which the slots of spirit treasures (灵宝) are refined. */
export default class LianQiView extends PiecesPage {
  protected readonly track = tracks.treasures
  protected readonly rules = ['炼宝说明', rules] as const
  protected override readonly effect = ENCHANTED
  readonly txtLv = this.label('boxRight/txtLv')

  protected override showStep(): void {
    super.showStep()
    this.txtLv.text = `炼宝${this.level}级`
  }
}
