import { ProtoId } from '../../../protocol/ids'
import { SiegeTrack } from './SiegeTrack'

/** The panel in the siege of the city (沙城决战). */
export default class GongshaTrack extends SiegeTrack {
  static override readonly className: string = 'GongshaTrack'

  protected override activityId(): string {
    return 'hd006'
  }
  protected override readonly asks = [ProtoId.C_107]

  override onLoad(): void {
    super.onLoad()
    this.follow(ProtoId.S_107, state => {
      this.merge(state)
      this.drawState()
    })
  }
}
