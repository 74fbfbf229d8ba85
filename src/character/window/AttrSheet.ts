import './sheets.css'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { MagicManager } from '../../core/MagicManager'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Row } from '../../engine/page/View'
import { UIBase } from '../../ui/panels/UIBase'
import type { ListComp } from '../../ui/widgets/ListComp'
import { type SheetRow, ValueType } from './sheetRows'

/** The value as a whole percentage. Negative values are rounded down. */
const percentText = (value: number): string => {
  const percentage = value * 100
  return `${percentage > 0 ? Math.round(percentage) : Math.floor(percentage)}%`
}

function textOfValue({ value, value2, type, texts }: SheetRow): string {
  const attributeOf = (att: SheetRow['value']) => GameAPI.me.critterData.getValue(att)
  const raw = attributeOf(value) ?? 0
  switch (type) {
    case ValueType.TEXT:
      return texts?.[Number(raw)] ?? ''
    case ValueType.PERCENT:
      return percentText(Number(raw) || 0)
    case ValueType.RANGE:
      return `${raw}-${(value2 && attributeOf(value2)) ?? 0}`
    default:
      return String(raw)
  }
}

class AttrLine extends Row<SheetRow> {
  readonly txtName = this.label('txtName')
  readonly txtValue = this.label('txtValue')

  show(row: SheetRow): void {
    this.txtName.text = row.key ? `${MagicManager.getMagicNameById(row.key) ?? ''}：` : (row.name ?? '')
    this.txtValue.text = textOfValue(row)
  }
}

/** A page that lists attributes of the player. Before the server has opened, when only testers can enter, it is empty. */
export abstract class AttrSheet extends UIBase {
  /** The rows of each list on the page, by the list's node name. */
  protected abstract readonly blocks: Readonly<Record<string, readonly SheetRow[]>>
  /** The lists that were drawn already, by their node name. */
  readonly #lists = new Map<string, ListComp<SheetRow, AttrLine>>()

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, () => this.draw())
  }

  override draw(): void {
    const isOpen = ServerTimeUtils.getOpenServerDay() >= 1
    for (const [name, rows] of Object.entries(this.blocks)) this.#list(name).data = isOpen ? rows : []
  }

  #list(name: string): ListComp<SheetRow, AttrLine> {
    const list = this.#lists.get(name) ?? this.list(name, AttrLine)
    this.#lists.set(name, list)
    return list
  }
}
