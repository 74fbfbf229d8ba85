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
    const { pass } = this
    const state = pass.state()
    const rows = DataManager.getDatas(pass.levels) ?? []
    const top = rows.at(-1)
    this.node.active = state !== null && top !== undefined
    if (!state || !top) return
    // `generals` has the levels whose free reward is claimed
    const { lv, exp, generals } = state
    this.txtLv.text = lv
    // the rows begin with level 0, which has no reward
    const levelExp = rows[lv]?.t_exp ?? 0
    const nextLevelExp = rows[lv + 1]?.t_exp
    if (nextLevelExp === undefined) {
      this.bar.value = 1
      this.bar.text = `${exp}/${top.t_exp}`
    } else this.bar.show(exp - levelExp, nextLevelExp - levelExp)
    // the last level is shown separately
    const listedRows = rows.slice(1, -1)
    this.levels.data = listedRows.map(row => ({ pass, row }))
    this.top.show({ pass, row: top })
    // scroll to the first free reward that can be claimed or, when the page opens, at least to the player's level
    const claimableIndex = listedRows.findIndex(row => row.lv <= lv && !generals.includes(row.lv))
    const currentIndex = Math.max(0, Math.min(lv, listedRows.length) - 1)
    if (claimableIndex >= 0) this.levels.scrollTo(claimableIndex)
    else if (isNew) this.levels.scrollTo(currentIndex)
  }
}
