import './sheets.css'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { MagicManager } from '../../core/MagicManager'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Row } from '../../engine/page/View'
import { UIBase } from '../../ui/panels/UIBase'
import { type SheetRow, ValueType } from './sheetRows'

/** As a percentage: half a percent more counts as a whole one. */
const percent = (value: number): string => {
  const whole = value * 100
  const rest = whole - Math.trunc(whole)
  return `${whole > 0 && rest >= 0.5 ? Math.ceil(whole) : Math.floor(whole)}%`
}

function writeValue({ value, value2, type, texts }: SheetRow): string {
  const own = (att: SheetRow['value']) => GameAPI.me.critterData.getValue(att)
  const raw = own(value) ?? 0
  switch (type) {
    case ValueType.TEXT:
      return texts?.[Number(raw)] ?? ''
    case ValueType.PERCENT:
      return percent(Number(raw) || 0)
    case ValueType.RANGE:
      return `${raw}-${(value2 && own(value2)) ?? 0}`
    default:
      return String(raw)
  }
}

class AttrLine extends Row<SheetRow> {
  readonly txtName = this.label('txtName')
  readonly txtValue = this.label('txtValue')

  show(row: SheetRow): void {
    this.txtName.text = row.key ? `${MagicManager.getMagicNameById(row.key) ?? ''}：` : (row.name ?? '')
    this.txtValue.text = writeValue(row)
  }
}

/** Attributes of the player, by name and value. They count from the server's first day on. */
export abstract class AttrSheet extends UIBase {
  /** The lists of the page, by their names. */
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
