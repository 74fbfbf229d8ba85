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

/** Names that only the server uses. */
const COPY = '[Uu'

const BOSS = '#FF7E00'
const DEAD = '#a9a9a9'
const WHITE = '#ffffff'
const HIDDEN = '#ff0000'

class BossSign extends View {
  readonly icon_boss = this.sprite('icon_boss')
  readonly txt_bossname = this.label('txt_bossname')
  readonly txtTime = this.part('txtTime', TimerComp)

  name(text: string, color: string): void {
    this.txt_bossname.text = text
    this.txt_bossname.color = color
  }
  get isThere(): boolean {
    return !this.txtTime.node.active
  }
  /** Until it returns, in ms; nothing while it is there. */
  wait(ms?: number): void {
    const { txtTime } = this
    txtTime.stop()
    txtTime.node.active = ms !== undefined
    if (ms === undefined) return
    txtTime.init({ onEnd: () => this.wait() })
    txtTime.countDown(ms)
  }
}

/** Bosses, and what guilds fight for, on the picture of a map. */
export class MonsterSigns {
  /** Who holds the flags, by the reply of S_137. */
  dqzlistMap: readonly HeldFlag[] = []
  /** Which bosses are there, by the reply of S_467. */
  bossLiveIdArr: readonly MapBoss[] = []
  /** Flags have one sign each. */
  readonly showOncedqzList = new Map<string, BossSign>()
  /** The signs that bosses take over, by the id of their `MapMiniCfg` row. */
  readonly show_boss_list = new Map<string, BossSign>()
  readonly #signs: MapSigns
  readonly #template: Node
  readonly #visit: (cell: Point, prey?: string) => void

  /** `visit` leads to a boss, and into the fight with him if he is there. */
  constructor(signs: MapSigns, template: Node, visit: (cell: Point, prey?: string) => void) {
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
    for (const row of rows) if (row.mapId === map && !row.id.includes(COPY)) this.#showPoints(row)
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

  #showPoints(row: MonsterRow | CollectRow): void {
    for (const [i, [x, y]] of (row.mapPoints ?? []).entries()) {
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
      this.show_boss_list.set(row.referId?.[i] ?? row.id, sign)
    }
  }

  #make(x: number, y: number): BossSign {
    const sign = this.#signs.copy(this.#template, Number(x), Number(y)).addComponent(BossSign)
    sign.wait()
    return sign
  }

  /** The guild that holds a flag, in the colour of friend or foe. */
  dealIsZhanLing(rowId: string): { text: string; color: string } {
    const held = this.dqzlistMap.find(({ id }) => id === rowId)
    const own = GameAPI.getPlayerValue<string>(ATT.net_guild_id)
    if (!held?.owner || !own) return { text: '', color: WHITE }
    const color = held.owner === String(own) ? COLOR_CONST.BLUE : COLOR_CONST.RED
    return { text: held.ownerName, color }
  }

  showMiniMapBoss(isLive: boolean): void {
    for (const row of DataManager.getDatas('MapMiniCfg') ?? []) {
      const boss = row.mapId === GameAPI.curMapId && DataAPI.getMonsterData(row.monsterId)
      if (!boss) continue
      for (const [x, y] of row.pos) {
        const sign = this.show_boss_list.get(row.id) ?? this.#make(x, y)
        const cell = { x: Number(x), y: Number(y) }
        this.#signs.move(sign.node, cell.x, cell.y)
        this.#signs.onTap(sign.node, () => this.#visit(cell, sign.isThere ? boss.id : undefined))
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

const ofOwner = (name: string, owner: string): string => (owner ? `${name}(${owner})` : name)
