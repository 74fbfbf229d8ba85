import { ProtoId } from '../../../protocol/ids'
import { TrackPanel } from '../track/TrackPanel'

/** The activity of the island. */
const ACTIVITY = 'hd_hdtx'
/** Two numbers for each of the three kinds: first all prizes that are left, then all that is there. */
const COUNTERS = 6

/**
 * The panel on the island (苍月岛): for chests, leaders and gods how many prizes the player can still win today, and how
 * many are there.
 */
export default class CangYueDaoTrack extends TrackPanel {
  static override readonly className: string = 'CangYueDaoTrack'

  protected override readonly asks = [ProtoId.C_139]
  readonly counters = Array.from({ length: COUNTERS }, (_, i) => this.label(`boxTask/txt_count${i + 1}`))

  override onLoad(): void {
    super.onLoad()
    this.title.text = '苍月岛'
    this.showPicture(ACTIVITY)
    this.follow(ProtoId.S_139, ({ list }) => {
      for (const [i, count] of list.entries()) {
        const counter = this.counters[i]
        if (counter) counter.text = count
      }
    })
  }
}
