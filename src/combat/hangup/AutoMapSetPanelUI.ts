import { Row } from '../../engine/page/View'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { chooseMaps, chosenMaps, type HuntingGround, MAX_MAPS, NO_MAP, openGrounds } from './hangup'

/** The chosen maps including all unanswered changes. Each request contains the complete choice. */
let requestedMaps: readonly string[] = []

class GroundRow extends Row<HuntingGround> {
  readonly caption = this.label('name')
  readonly condition = this.label('condition')
  readonly box = this.toggle('box', on => this.onSwitch(on))

  show({ map, rule }: HuntingGround): void {
    this.caption.text = map.name
    this.condition.text = rule.aitxt ?? ''
    this.box.isChecked = chosenMaps().includes(rule.id)
  }

  /** Requests the change. The switch only changes once the server has accepted it. */
  onSwitch(on: boolean): void {
    this.box.isChecked = !on
    const { id } = this.data.rule
    const others = requestedMaps.filter(map => map !== id)
    if (on && others.length >= MAX_MAPS) {
      MsgManager.showErrorText('地图数量已达上限')
      return
    }
    requestedMaps = on ? [...others, id] : others
    chooseMaps(requestedMaps, isKept => {
      if (!isKept) requestedMaps = requestedMaps.filter(map => map !== id)
      else if (this.node.isValid) this.show(this.data)
    })
  }
}

/** The choice of maps for offline hunting. */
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
    requestedMaps = chosenMaps()
    this.rows.data = openGrounds()
  }
}
