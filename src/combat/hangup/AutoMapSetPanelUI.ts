import { Row } from '../../engine/page/View'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { chooseMaps, chosenMaps, type Ground, MOST_MAPS, NO_MAP, openGrounds } from './hangup'

/** The choice with all that was asked for since the window was opened: each request carries the whole of it. */
let wanted: readonly string[] = []

class GroundRow extends Row<Ground> {
  readonly caption = this.label('name')
  readonly condition = this.label('condition')
  readonly box = this.toggle('box', on => this.onSwitch(on))

  show({ map, rule }: Ground): void {
    this.caption.text = map.name
    this.condition.text = rule.aitxt ?? ''
    this.box.isChecked = chosenMaps().includes(rule.id)
  }

  /** The switch shows what the server has agreed to. */
  onSwitch(on: boolean): void {
    this.box.isChecked = !on
    const { id } = this.data.rule
    const others = wanted.filter(map => map !== id)
    if (on && others.length >= MOST_MAPS) {
      MsgManager.showErrorText('地图数量已达上限')
      return
    }
    wanted = on ? [...others, id] : others
    chooseMaps(wanted, isKept => {
      if (!isKept) wanted = wanted.filter(map => map !== id)
      else if (this.node.isValid) this.show(this.data)
    })
  }
}

/** Where the character hunts while the player is away. */
export default class AutoMapSetPanel extends UIPanel {
  readonly rows = this.list('rows', GroundRow)
  readonly btnClear = this.button('btnClear', () =>
    chooseMaps([], isKept => isKept && this.node.isValid && this.draw(), { map: NO_MAP }),
  )

  override refresh(): void {
    super.refresh()
    const first = this.rows.data.findIndex(({ rule }) => chosenMaps().includes(rule.id))
    if (first >= 0) this.rows.scrollTo(first)
  }
  override draw(): void {
    wanted = chosenMaps()
    this.rows.data = openGrounds()
  }
}
