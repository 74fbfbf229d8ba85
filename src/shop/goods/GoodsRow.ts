import { Row } from '../../engine/page/View'
import { getItemColor } from '../../items/things/names'
import { getItemName } from '../../items/things/rows'
import { ItemPlace } from '../../ui/widgets/ItemPlace'

interface Card {
  id: string | number
  count: number
  /** The icon of its coins. */
  icon: string
  price: string | number
  old?: string
  /** How many are left, or why nobody gets one. */
  limit: string
  isLimitBad: boolean
  /** It can't be chosen. */
  isShut: boolean
  /** A picture in its corner, or a word. */
  badge?: string
  tag?: string
}

/** What a player sells, in a grid of `GoodsCard`. */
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

  protected draw(card: Card): void {
    const { id, count, icon, price, old = '', limit, isLimitBad, isShut, badge = '', tag = '' } = card
    this.cell.init({ id, count })
    this.txtName.text = getItemName(id)
    this.txtName.color = getItemColor(id)
    this.oldIcon.frame = this.icon.frame = icon
    this.old.active = old !== ''
    this.txtOld.text = old
    this.txtPrice.text = price
    this.txtLimit.text = limit
    this.txtLimit.mark('bad', isLimitBad)
    this.mark('shut', isShut)
    this.badge.node.active = badge !== ''
    this.badge.frame = badge
    this.tag.node.active = tag !== ''
    this.tag.text = tag
  }
}
