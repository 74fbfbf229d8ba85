import { UIPanel } from '../../ui/panels/UIPanel'
import HuntStore from './HuntStore'

/** The warehouse of the treasure hunts in a window of its own, which also opens while no hunt runs. */
export default class XunBaoStoragePanel extends UIPanel {
  readonly store = this.part('store', HuntStore)

  override draw(): void {
    this.store.size = 60
    this.store.draw()
  }
}
