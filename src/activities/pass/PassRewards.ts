import { DataManager } from '../../config/DataManager'
import PassLevel from './PassLevel'
import { PassPart } from './PassPart'

/** The levels of a pass in a row. The last one has a place of its own. */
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
    const levelExp = rows[lv]?.t_exp ?? 0
    const nextLevelExp = rows[lv + 1]?.t_exp
    if (nextLevelExp === undefined) {
      this.bar.value = 1
      this.bar.text = `${exp}/${top.t_exp}`
    } else this.bar.show(exp - levelExp, nextLevelExp - levelExp)
    // level 0 has no reward, and the last level is shown separately
    const shown = rows.slice(1, -1)
    this.levels.data = shown.map(row => ({ book, row }))
    this.top.show({ book, row: top })
    const claimableIndex = shown.findIndex(row => row.lv <= lv && !generals.includes(row.lv))
    if (isNew || claimableIndex >= 0)
      this.levels.scrollTo(claimableIndex >= 0 ? claimableIndex : Math.max(0, Math.min(lv, shown.length) - 1))
  }
}
