import { UIBase } from '../../../ui/panels/UIBase'
import { RedPointComp } from '../../redpoints/RedPointComp'
import type { SysOpenRow } from '../../tables'
import { clickSystem } from '../systemButtons'

/** The button of a system in the grid of the phone. */
export default class SysBtn extends UIBase {
  static override readonly className: string = 'SysBtn'

  readonly btn = this.button('btn', () => clickSystem(this.row))
  readonly icon = this.sprite('btn/icon')
  readonly name = this.label('btn/name')
  readonly redPoint = this.part('redPoint', RedPointComp)

  get row(): SysOpenRow | null {
    return (this.dataSource as SysOpenRow | undefined) ?? null
  }

  setData(row: SysOpenRow): void {
    this.dataSource = row
    this.icon.frame = row.mBtnId ?? ''
    this.name.text = row.name
  }

  setRedPointId(): void {
    if (this.row) this.redPoint.followSystem(this.row.id)
  }
}
