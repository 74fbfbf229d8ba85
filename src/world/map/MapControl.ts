import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'

/** Knows what the current map brings along: a panel that follows its events, things collected by running into them. */
export class MapControl {
  static readonly instance = new MapControl()

  #panel = ''
  #listens = false
  /** Some things here are collected as soon as one touches them. */
  touchCollect = false

  /** The panel of the current map's events, or the empty text. */
  get curPath(): string {
    return this.#panel
  }

  init(): void {
    if (this.#listens) return
    this.#listens = true
    EventUtils.instance.on(EventType.MAP_WILL_CHANGE, (map, last) => {
      if (map !== last) this.touchCollect = false
      // another entry into the same map may be the next floor, or a login that has missed something
      this.#show('')
    })
    EventUtils.instance.on(EventType.MAP_ENTER, map =>
      this.#show(DataManager.getData('MapCfg', map)?.trackPanel ?? ''),
    )
  }

  openTouchCollect(): void {
    this.touchCollect = true
  }

  /** The old panel always goes before the next one comes. */
  #show(panel: string): void {
    const last = this.#panel
    if (panel === last) return
    this.#panel = ''
    if (last) EventUtils.instance.emit(EventType.REMOVE_TRACK, last)
    this.#panel = panel
    if (panel) EventUtils.instance.emit(EventType.ADD_TRACK, panel)
  }
}
