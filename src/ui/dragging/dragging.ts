import { MyUtils } from '../../core/MyUtils'
import type { Node } from '../../engine/Node'
import { List } from '../../engine/page/List'
import type { ItemRecord } from '../../needs/itemManager'

/** Where a thing that can be dragged lives. */
export enum DragGroup {
  None = 0,
  Bag = 1,
  Equip = 2,
  Storage = 3,
  GoodsSelect = 4,
  HotKey = 5,
  Skill = 6,
  Juanxian = 7,
  LieMing = 8,
  MingGe = 9,
}

/** What the drag manager sees of a node that can be dragged and dropped on. */
export interface Draggable {
  readonly uid: number
  readonly node: Node
  readonly dragGroup: DragGroup
  readonly dataSource: unknown
  /** The name of the picture that follows the pointer. */
  readonly dragSpriteFrame: string
  dragPosition: { x: number; y: number }
  onItemDrop(source: Draggable): void
  onItemDelete(): void
}

/** The item that is dragged; a locked or empty cell has none. */
export function itemOf(source: Draggable): ItemRecord | null {
  const data = source.dataSource
  return data !== null && typeof data === 'object' ? (data as ItemRecord) : null
}

/** The distance from where it was pressed up to which the pointer clicks; beyond it drags. */
export const REACH = 5

/** Whether a point of the screen lies in the node's box, as far as the lists around it show it. */
export function covers(node: Node, point: { x: number; y: number }): boolean {
  const { x, y, width, height } = MyUtils.getBoundingBoxToWorld(node)
  if (point.x < x || point.x > x + width || point.y < y || point.y > y + height) return false
  let list = node.parent
  while (list && !list.getComponent(List)) list = list.parent
  return !list || covers(list, point)
}
