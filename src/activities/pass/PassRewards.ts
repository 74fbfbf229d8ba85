import { DataManager } from '../../config/DataManager'
import PassLevel from './PassLevel'
import { PassPart } from './PassPart'

/** The levels of a pass side by side; the last one stands apart. */
export default class PassRewards extends PassPart {
  static override readonly className: string = 'PassRewards'

  readonly txtLv = this.label('txtLv')
  readonly bar = this.progress('bar')
  readonly levels = this.list('list', PassLevel)
  readonly top = this.part('top', PassLevel)

  draw({ isNew } = { isNew: false }): void {
    const { book } = this
    const state = book.state()
    const rows = DataManager.getDatas(book.levels) ?? []
    const top = rows.at(-1)
    this.node.active = state !== null && top !== undefined
    if (!state || !top) return
    const { lv, exp, generals } = state
    this.txtLv.text = lv
    const [from, next] = [rows[lv]?.t_exp ?? 0, rows[lv + 1]?.t_exp]
    if (next === undefined) {
      this.bar.value = 1
      this.bar.text = `${exp}/${top.t_exp}`
    } else this.bar.show(exp - from, next - from)
    // the first has no reward
    const shown = rows.slice(1, -1)
    this.levels.data = shown.map(row => ({ book, row }))
    this.top.show({ book, row: top })
    const waiting = shown.findIndex(row => row.lv <= lv && !generals.includes(row.lv))
    if (isNew || waiting >= 0)
      this.levels.scrollTo(waiting >= 0 ? waiting : Math.max(0, Math.min(lv, shown.length) - 1))
  }
}
