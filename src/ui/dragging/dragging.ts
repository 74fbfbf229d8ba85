import { MyUtils } from '../../core/MyUtils'
import type { Node } from '../../engine/Node'
import { List } from '../../engine/page/List'
import type { ItemRecord } from '../../needs/itemManager'

/** The kinds of places from and to which items can be dragged. */
export enum DragGroup {
  None = 0,
  Bag = 1,
  Equip = 2,
  Storage = 3,
  /** Nothing uses this yet. */
  GoodsSelect = 4,
  /** The quick bar of the main screen. */
  HotKey = 5,
  Skill = 6,
  /** Donations (捐献). */
  Juanxian = 7,
  /** Fate hunting (猎命). */
  LieMing = 8,
  /** Fates (命格). */
  MingGe = 9,
}

/** What `DragManager` needs of a node from which, and onto which, items can be dragged. */
export interface Draggable {
  readonly uid: number
  readonly node: Node
  readonly dragGroup: DragGroup
  /** The item that is dragged from here. Locked cells have a text instead. */
  readonly dataSource: unknown
  /** The name of the picture that follows the pointer. */
  readonly dragSpriteFrame: string
  /** The position of the pointer on the screen during the drag. */
  dragPosition: { x: number; y: number }
  /** Called when the item of another node was dropped on this one. */
  onItemDrop(source: Draggable): void
  /** Called when the item of this node was dropped outside everything. */
  onItemDelete(): void
}

/** The item in a cell. Locked and empty cells have none. */
export function itemOf(source: Draggable): ItemRecord | null {
  const data = source.dataSource
  return data !== null && typeof data === 'object' ? (data as ItemRecord) : null
}

/** The pointer has to move this far before a press becomes a drag. */
export const DRAG_DISTANCE = 5

/** Whether a point of the screen is inside a node, and inside the list that contains it. */
export function covers(node: Node, point: { x: number; y: number }): boolean {
  const { x, y, width, height } = MyUtils.getBoundingBoxToWorld(node)
  if (point.x < x || point.x > x + width || point.y < y || point.y > y + height) return false
  let list = node.parent
  while (list && !list.getComponent(List)) list = list.parent
  return !list || covers(list, point)
}
