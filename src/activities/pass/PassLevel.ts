import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import type { PassLevelRow } from '../checks/tables'
import PassTrack from './PassTrack'
import type { PassBook } from './passes'

const [FREE, PAID] = [0, 1]

/** A level of a pass with both of its rewards. */
export default class PassLevel extends Row<{ book: PassBook; row: PassLevelRow }> {
  readonly txtLv = this.label('txtLv')
  readonly free = this.part('free', PassTrack)
  readonly paid = this.part('paid', PassTrack)

  show({ book, row }: { book: PassBook; row: PassLevelRow }): void {
    const { lv, itemCommon, itemHigh } = row
    const [free, paid] = book.tracksOf(row)
    const claim = (track: number) => () => NetAPI.sendMsg(book.claim, { lv, track, id: book.id })
    this.txtLv.text = `${lv}级`
    this.free.show(itemCommon, free, claim(FREE))
    this.paid.show(itemHigh, paid, claim(PAID))
    this.mark('reached', (book.state()?.lv ?? 0) >= lv)
  }
}
