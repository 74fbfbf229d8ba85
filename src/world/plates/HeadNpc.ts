import { ATT } from '../../config/ATT'
import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { Node } from '../../engine/Node'
import { baitanManager } from '../../needs/baitanManager'
import { taskManager } from '../../needs/taskManager'
import { LineKind, PlateLine } from './crowd'
import { HeadBase, stack } from './HeadBase'
import { PlateText, part } from './plateParts'

const TITLE_SIZE = 16
const TITLE_COLOR = '#ffd479'
const MARK_COLOR = '#ffe14d'

/** The plate of a townsperson: name, title, and the mark of a task. */
export class HeadNpc extends HeadBase {
  static override readonly className: string = 'HeadNpc'

  static make(): Node {
    const node = new Node('HeadNpc')
    node.addComponent(HeadNpc)
    return node
  }

  readonly txtTitle = part(this.node, 'txtTitle', PlateText)
  readonly txtMark = part(this.node, 'txtMark', PlateText)

  override onLoad(): void {
    super.onLoad()
    this.lines.push(
      new PlateLine(this, LineKind.mark, this.txtMark),
      new PlateLine(this, LineKind.guild, this.txtTitle),
    )
    this.txtTitle.size = TITLE_SIZE
    this.txtTitle.color = TITLE_COLOR
    this.txtMark.size = 44
    this.txtMark.bold = true
    this.txtMark.color = MARK_COLOR
    EventProxy.create(this.node).addEvent(EventType.FRESH_NPC_FLAG, id => {
      if (id === this.data?.getString(ATT.net_chrId)) this.updateName()
    })
  }

  protected override updateByDataSource(): void {
    super.updateByDataSource()
    this.updateName()
  }
  override updateAttValue(att: ATT): void {
    if (att === ATT.net_name || att === ATT.net_title || att === ATT.net_name_color) this.updateName()
  }

  override updateName(): void {
    const id = this.data?.getString(ATT.net_chrId) ?? ''
    const sign = baitanManager.signOf(id)
    const title = sign?.title ?? this.data?.getString(ATT.net_title) ?? ''
    this.txtName.color = this.data?.getString(ATT.net_name_color) || COLOR_CONST.FRIEND
    this.txtName.text = sign?.name ?? this.data?.getString(ATT.net_name) ?? ''
    this.txtTitle.node.active = title !== ''
    // the sign of a player's stall is larger, so that it can be read from afar
    this.txtTitle.size = sign ? 21 : TITLE_SIZE
    this.txtTitle.text = title && `<${title}>`
    const mark = taskManager.npcMark(id)
    this.txtMark.node.active = mark !== ''
    this.txtMark.text = mark
    stack(4, [this.txtName.node, 22], [this.txtTitle.node, 20], [this.txtMark.node, 44])
  }
}
