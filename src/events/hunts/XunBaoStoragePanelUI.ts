import { UIPanel } from '../../ui/panels/UIPanel'
import HuntStore from './HuntStore'

/** A window has room for more slots than the page of a hunt. */
const SLOTS_PER_PAGE = 60

/** The warehouse of the treasure hunts in a window of its own, which also opens while no hunt runs. */
export default class XunBaoStoragePanel extends UIPanel {
  readonly store = this.part('store', HuntStore)

  override draw(): void {
    this.store.size = SLOTS_PER_PAGE
    this.store.draw()
  }
}
