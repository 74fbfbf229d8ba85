import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { DenBossRow, denBossesOf, hasFallen } from '../bagua/denBosses'
import { huntAt, TrackPanel } from '../track/TrackPanel'

class BossRow extends DenBossRow {
  override onLoad(): void {
    super.onLoad()
    // a tap anywhere on the row
    this.click('', () => huntAt(this.data.monster.id, hasFallen(this.data)))
  }
}

/** The panel in a den: the state of its bosses, and how long the player may stay. */
export default class ShengShouTrack extends TrackPanel {
  static override readonly className: string = 'ShengShouTrack'

  readonly stay = this.child('stay')
  readonly txtTimer = this.part('stay/txtTimer', TimerComp)
  readonly ScrollView = this.list('ScrollView', BossRow)

  override onLoad(): void {
    super.onLoad()
    this.follow(ProtoId.S_903, reply => {
      // replies about other maps, for which a page has asked, are ignored
      const bosses = denBossesOf(reply).filter(({ row }) => row.mapId === GameAPI.curMapId)
      if (bosses.length) this.ScrollView.data = bosses
    })
    this.follow(ProtoId.S_904, ({ seconds }) => {
      if (!(seconds > 0)) return
      this.stay.active = true
      this.txtTimer.countDown(seconds * 1000)
    })
  }
  override draw(): void {
    super.draw()
    // only the part of the name after the dot, such as "山麓" of "圣兽山·山麓"
    const name = GameUtils.getMapNameNoPre(DataManager.getData('MapCfg', GameAPI.curMapId)?.name)
    this.title.text = name.split('·').at(-1) ?? name
    NetAPI.sendMsg(ProtoId.C_903, { map: GameAPI.curMapId })
  }
}
