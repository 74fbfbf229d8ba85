import { UIPanel } from '../../ui/panels/UIPanel'
import HuntStore from './HuntStore'

/** The warehouse by itself, whether or not there is a hunt. */
export default class XunBaoStoragePanel extends UIPanel {
  readonly store = this.part('store', HuntStore)

  override draw(): void {
    this.store.size = 60
    this.store.draw()
  }
}
