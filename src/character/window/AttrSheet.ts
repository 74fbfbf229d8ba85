import './sheets.css'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { MagicManager } from '../../core/MagicManager'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Row } from '../../engine/page/View'
import { UIBase } from '../../ui/panels/UIBase'
import { type SheetRow, ValueType } from './sheetRows'

/** The value as a percentage, rounded to whole numbers. */
const percent = (value: number): string => {
  const whole = value * 100
  const rest = whole - Math.trunc(whole)
  return `${whole > 0 && rest >= 0.5 ? Math.ceil(whole) : Math.floor(whole)}%`
}

function textOfValue({ value, value2, type, texts }: SheetRow): string {
  const attributeOf = (att: SheetRow['value']) => GameAPI.me.critterData.getValue(att)
  const raw = attributeOf(value) ?? 0
  switch (type) {
    case ValueType.TEXT:
      return texts?.[Number(raw)] ?? ''
    case ValueType.PERCENT:
      return percent(Number(raw) || 0)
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

/** A page that lists attributes of the player. It is empty before the first day of the server. */
export abstract class AttrSheet extends UIBase {
  /** The rows of each list on the page, by the list's node name. */
  protected abstract readonly blocks: Readonly<Record<string, readonly SheetRow[]>>

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, () => this.draw())
  }

  override draw(): void {
    const isOpen = ServerTimeUtils.getOpenServerDay() >= 1
    for (const [name, rows] of Object.entries(this.blocks)) this.#list(name).data = isOpen ? rows : []
  }

  readonly #lists = new Map<string, ReturnType<AttrSheet['makeList']>>()
  protected makeList(name: string) {
    return this.list(name, AttrLine)
  }
  #list(name: string) {
    const known = this.#lists.get(name) ?? this.makeList(name)
    this.#lists.set(name, known)
    return known
  }
}
