// The state of a den's bosses, as the server reports it, and their rows in lists.
import type { Message } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Row } from '../../engine/page/View'
import { TextHScrollComp } from '../../ui/widgets/TextHScrollComp'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { MapManager } from '../../world/map/MapManager'
import type { MonsterRow } from '../../world/tables'
import type { TJBossRow } from '../tables'

/** The states of a boss. */
const [ALIVE, FALLEN] = [1, 2]
/** The time that the server reports for a boss that is alive, or whose respawn isn't known. */
const NO_TIME = '-1'
const { GREEN, RED } = COLOR_CONST

/** A boss of a den. */
export interface DenBoss {
  row: TJBossRow
  monster: MonsterRow
  state: number
  /** When it respawns, by the client's clock; 0 if it is alive, or if that isn't known. */
  backAt: number
}

export const hasFallen = ({ state }: DenBoss): boolean => state === FALLEN

/** The bosses in a reply, the weakest first. */
export function denBossesOf({ list }: Pick<Message<'OpenBossPanelResp'>, 'list'>): DenBoss[] {
  const now = ServerTimeUtils.clientTime
  return list
    .flatMap(({ id, state, left }) => {
      const row = DataManager.getData('TJBossCfg', id)
      const monster = row && DataManager.getData('MonsterCfg', row.monConfig)
      if (!monster) return []
      return { row, monster, state, backAt: left === NO_TIME ? 0 : now + Number(left) }
    })
    .sort((a, b) => a.monster.lv - b.monster.lv)
}

/** A boss in a list, with the time until it respawns. */
export class DenBossRow extends Row<DenBoss> {
  readonly txt_name = this.label('txt_name/Label')
  readonly marquee = this.part('txt_name', TextHScrollComp)
  readonly txt_time = this.label('txt_time')
  readonly timer = this.part('txt_time', TimerComp)

  show(boss: DenBoss): void {
    this.txt_name.text = boss.row.name ?? boss.monster.name
    this.timer.stop()
    this.#showAlive()
    if (!hasFallen(boss)) return
    this.txt_time.color = RED
    this.timer.init({
      endText: '已刷新',
      onEnd: () => {
        boss.state = ALIVE
        this.#showAlive()
      },
    })
    // if the respawn isn't known, the countdown ends at once, and the boss counts as alive
    this.timer.countDown(boss.backAt - ServerTimeUtils.clientTime)
  }
  #showAlive(): void {
    this.txt_time.text = '已刷新'
    this.txt_time.color = GREEN
  }
}

/** Takes the player to a den, or to the townsperson who lets players in. */
export function goTo(mapId: string): void {
  const map = DataManager.getData('MapCfg', mapId)
  const world = MapManager.getInstance()
  if (map?.isSpecial === 1) world.enterMap(map.id)
  else if (map?.npcId) world.fly2Npc(map.npcId)
  else if (map?.transferId) world.flyByTransfer(map.transferId)
}
