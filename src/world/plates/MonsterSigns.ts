import type { HeldFlag, MapBoss } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import type { Node } from '../../engine/Node'
import { View } from '../../engine/page/View'
import { lingtuzhengduoTrack } from '../../needs/lingtuzhengduoTrack'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { ALTAR, FLAG } from '../figures/CritterConst'
import type { Point } from '../figures/CritterUtils'
import type { MapSigns } from '../map/MapSigns'
import type { CollectRow, MapMiniRow, MonsterRow } from '../tables'

/** The beginning of ids of rows that only the server uses. */
const SERVER_ONLY = '[Uu'

/** The colours of names: living and dead bosses, free flags, and signs that are hidden until a boss uses them. */
const BOSS = '#FF7E00'
const DEAD = '#a9a9a9'
const WHITE = '#ffffff'
const HIDDEN = '#ff0000'

/** The sign of a boss or flag, with a name and a countdown. */
class BossSign extends View {
  readonly icon_boss = this.sprite('icon_boss')
  readonly txt_bossname = this.label('txt_bossname')
  readonly txtTime = this.part('txtTime', TimerComp)

  name(text: string, color: string): void {
    this.txt_bossname.text = text
    this.txt_bossname.color = color
  }
  get isAlive(): boolean {
    return !this.txtTime.node.active
  }
  /**
   * Shows the ms until the boss returns, or nothing if it is alive. After the countdown it counts as alive, but its
   * name stays grey until the window is opened again.
   */
  wait(ms?: number): void {
    const { txtTime } = this
    txtTime.stop()
    txtTime.node.active = ms !== undefined
    if (ms === undefined) return
    txtTime.init({ onEnd: () => this.wait() })
    txtTime.countDown(ms)
  }
}

/** The signs of bosses, altars and flags on the picture of a map. */
export class MonsterSigns {
  /** The owners of the flags, from the answer to C_137. */
  dqzlistMap: readonly HeldFlag[] = []
  /** The state of the bosses, from the answer to C_467. */
  bossLiveIdArr: readonly MapBoss[] = []
  /** The signs of the flags, one for each. */
  readonly showOncedqzList = new Map<string, BossSign>()
  /** The signs that can also be used for a boss, by the id of its `MapMiniCfg` row. */
  readonly show_boss_list = new Map<string, BossSign>()
  readonly #signs: MapSigns
  readonly #template: Node
  readonly #visit: (cell: Point, livingBoss?: string) => void

  /** `visit` leads the player to a boss. It receives the boss's id if it is alive, and then also starts the fight. */
  constructor(signs: MapSigns, template: Node, visit: (cell: Point, livingBoss?: string) => void) {
    this.#signs = signs
    this.#template = template
    this.#visit = visit
  }

  showMonster(): void {
    const map = GameAPI.curMapId
    const rows = [
      ...(DataManager.getDatas('MonsterCfg') ?? []),
      ...(DataManager.getDatas('CollectCfg') ?? []),
    ]
    for (const row of rows) if (row.mapId === map && !row.id.includes(SERVER_ONLY)) this.#showPoints(row)
    // only for maps that show dead bosses in grey is the server asked which ones are alive
    if (!DataAPI.getMiniMapCfgByMapId(map)) {
      this.showMiniMapBoss(false)
      return
    }
    NetAPI.sendMsgCallBack(ProtoId.C_467, { id: GameAPI.mapUuId }, reply => {
      if (!this.#template.isValid) return
      if (reply?.list.length) this.bossLiveIdArr = reply.list
      this.showMiniMapBoss(true)
    })
  }

  /**
   * Adds the signs of a row. Flags and altars show their owner. All others stay hidden, unless `showMiniMapBoss` uses them
   * for a boss and gives them its name and colour.
   */
  #showPoints(row: MonsterRow | CollectRow): void {
    for (const [i, [x, y]] of (row.mapPoints ?? []).entries()) {
      // a flag has only one sign, however many points its row has
      const sign = this.showOncedqzList.get(row.id) ?? this.#make(x, y)
      if (row.subType === FLAG) {
        this.showOncedqzList.set(row.id, sign)
        const { text, color } = this.dealIsZhanLing(row.id)
        sign.node.active = true
        sign.icon_boss.show({ icon: 'flying-flag', color: '#f4d58a' })
        sign.name(ofOwner(row.name, text), color)
      } else if (row.subType === ALTAR) {
        const { owner, color, isShow } = lingtuzhengduoTrack.getJitanOwner(row.id)
        sign.node.active = isShow
        sign.name(ofOwner(row.name, owner), color)
      } else sign.name(row.name, HIDDEN)
      // without a `referId` the row of `MapMiniCfg` has the same id as the boss
      this.show_boss_list.set(row.referId?.[i] ?? row.id, sign)
    }
  }

  #make(x: number, y: number): BossSign {
    const sign = this.#signs.copy(this.#template, Number(x), Number(y)).addComponent(BossSign)
    sign.wait()
    return sign
  }

  /** The name of the guild that holds a flag, in the colour of friend or enemy. */
  dealIsZhanLing(rowId: string): { text: string; color: string } {
    const held = this.dqzlistMap.find(({ id }) => id === rowId)
    const ownGuild = GameAPI.getPlayerValue<string>(ATT.net_guild_id)
    if (!held?.owner || !ownGuild) return { text: '', color: WHITE }
    const color = held.owner === String(ownGuild) ? COLOR_CONST.BLUE : COLOR_CONST.RED
    return { text: held.ownerName, color }
  }

  /** Shows the bosses of the map; `isLive` if the server has said which of them are alive. */
  showMiniMapBoss(isLive: boolean): void {
    for (const row of DataManager.getDatas('MapMiniCfg') ?? []) {
      const boss = row.mapId === GameAPI.curMapId && DataAPI.getMonsterData(row.monsterId)
      if (!boss) continue
      for (const [x, y] of row.pos) {
        const sign = this.show_boss_list.get(row.id) ?? this.#make(x, y)
        const cell = { x: Number(x), y: Number(y) }
        this.#signs.move(sign.node, cell.x, cell.y)
        this.#signs.onTap(sign.node, () => this.#visit(cell, sign.isAlive ? boss.id : undefined))
        sign.node.active = true
        sign.icon_boss.changeSpriteFrameFromAtlas(boss.mapPointsicon || 'map_monster')
        this.#showState(sign, row, boss.name, isLive)
      }
    }
  }

  #showState(sign: BossSign, row: MapMiniRow, name: string, isLive: boolean): void {
    const state = isLive && this.bossLiveIdArr.find(boss => boss.id === (row.refreshmonsterId ?? ''))
    const isDead = state && !state.isAlive
    sign.name(name, isDead ? DEAD : row.color || BOSS)
    if (isDead) sign.wait(state.left)
    else sign.wait()
  }
}

/** A name, followed by its owner in brackets. */
const ofOwner = (name: string, owner: string): string => (owner ? `${name}(${owner})` : name)
