import { Row } from '../../engine/page/View'
import { getItemColor } from '../../items/things/names'
import { getItemName } from '../../items/things/rows'
import { ItemPlace } from '../../ui/widgets/ItemPlace'

interface CardData {
  id: string | number
  count: number
  /** The picture of the currency. */
  icon: string
  price: string | number
  /** The former price, for comparison. */
  oldPrice?: string
  /** How many are left, or why the player can't buy it. */
  limit: string
  isLimitBad: boolean
  /** Whether the card can't be chosen. */
  isDisabled: boolean
  /** A picture in one corner. */
  badge?: string
  /** A text in another corner. */
  tag?: string
}

/** The base of rows that show goods as cards in a grid (`GoodsCard`). */
export abstract class GoodsRow<T> extends Row<T> {
  readonly cell = this.part('cell', ItemPlace)
  readonly txtName = this.label('txtName')
  readonly old = this.child('old')
  readonly oldIcon = this.sprite('old/icon')
  readonly txtOld = this.label('old/txt')
  readonly icon = this.sprite('icon')
  readonly txtPrice = this.label('txtPrice')
  readonly txtLimit = this.label('txtLimit')
  readonly badge = this.sprite('badge')
  readonly tag = this.label('tag')

  protected draw(card: CardData): void {
    const {
      id,
      count,
      icon,
      price,
      oldPrice: old = '',
      limit,
      isLimitBad,
      isDisabled,
      badge = '',
      tag = '',
    } = card
    this.cell.init({ id, count })
    this.txtName.text = getItemName(id)
    this.txtName.color = getItemColor(id)
    this.oldIcon.frame = this.icon.frame = icon
    this.old.active = old !== ''
    this.txtOld.text = old
    this.txtPrice.text = price
    this.txtLimit.text = limit
    this.txtLimit.mark('bad', isLimitBad)
    this.mark('shut', isDisabled)
    this.badge.node.active = badge !== ''
    this.badge.frame = badge
    this.tag.node.active = tag !== ''
    this.tag.text = tag
  }
}
