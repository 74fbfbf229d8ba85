import { RewardCell } from '../../activities/pages/RewardRow'
import { UIPanel } from '../../ui/panels/UIPanel'

/** The window with the prizes of an evening at the bonfire, which arrive by mail. */
export default class FireGetPanel extends UIPanel {
  static override readonly className: string = 'FireGetPanel'

  readonly things = this.list('things', RewardCell)
  readonly btn_ok = this.button('btn_ok', () => this.closeSelf())

  /** `things` is a list like "item,count;item,count". */
  override refresh(things?: string): void {
    const pairs = (things ?? '').split(';').filter(Boolean)
    this.things.data = pairs.map(pair => {
      const [id = '', count = ''] = pair.split(',')
      return [id, Number(count)] as const
    })
  }
}
