import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import type { PassLevelRow } from '../checks/tables'
import PassTrack from './PassTrack'
import type { BattlePass } from './passes'

/** The codes of the two rewards in requests. */
const [FREE, PAID] = [0, 1]

/** A level of a pass with both of its rewards. */
export default class PassLevel extends Row<{ pass: BattlePass; row: PassLevelRow }> {
  readonly txtLv = this.label('txtLv')
  readonly free = this.part('free', PassTrack)
  readonly paid = this.part('paid', PassTrack)

  show({ pass, row }: { pass: BattlePass; row: PassLevelRow }): void {
    const { lv, itemCommon, itemHigh } = row
    const [free, paid] = pass.tracksOf(row)
    const claim = (track: number) => () => NetAPI.sendMsg(pass.claim, { lv, track, id: pass.id })
    this.txtLv.text = `${lv}级`
    this.free.show(itemCommon, free, claim(FREE))
    this.paid.show(itemHigh, paid, claim(PAID))
    this.mark('reached', (pass.state()?.lv ?? 0) >= lv)
  }
}
