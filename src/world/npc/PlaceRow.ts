import { RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { Row } from '../../engine/page/View'
import type { MapRow } from '../tables'

/** A map to which the player can travel, shown by the prefab "npc/PlaceCard". */
export abstract class PlaceRow<T> extends Row<T> {
  readonly view = this.sprite('view')
  readonly Label = this.label('btn/Label')
  readonly txt = this.rich('btn/txt')
  /** The sign in the corner, which is usually hidden. */
  readonly lock = this.child('lock')
  readonly btn = this.button('btn', () => this.travel())

  abstract travel(): void

  protected showMap({ name, resId }: MapRow, isOpen = true): void {
    this.Label.text = name
    this.mark('closed', !isOpen)
    void this.view.load(RemoveLoadUtils.getSmallMapUrl(resId))
  }
}
