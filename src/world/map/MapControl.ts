import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'

/** The current map's extras: a panel that shows its events, and things that are collected by running into them. */
export class MapControl {
  static readonly instance = new MapControl()

  #panel = ''
  #isListening = false
  /** Whether the map has things that are collected as soon as the player touches them. */
  touchCollect = false

  /** The panel for the current map's events; empty if there is none. */
  get curPath(): string {
    return this.#panel
  }

  init(): void {
    if (this.#isListening) return
    this.#isListening = true
    EventUtils.instance.on(EventType.MAP_WILL_CHANGE, (map, last) => {
      if (map !== last) this.touchCollect = false
      // The panel also closes when the same map is entered again: it may be the next floor, or a new login after a
      // missed message.
      this.#show('')
    })
    EventUtils.instance.on(EventType.MAP_ENTER, map =>
      this.#show(DataManager.getData('MapCfg', map)?.trackPanel ?? ''),
    )
  }

  openTouchCollect(): void {
    this.touchCollect = true
  }

  /** Changes the panel. The old one is removed before the new one is added. */
  #show(panel: string): void {
    const last = this.#panel
    if (panel === last) return
    this.#panel = ''
    if (last) EventUtils.instance.emit(EventType.REMOVE_TRACK, last)
    this.#panel = panel
    if (panel) EventUtils.instance.emit(EventType.ADD_TRACK, panel)
  }
}
