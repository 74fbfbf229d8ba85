import { DataManager } from '../../config/DataManager'
import { CmdUtils } from '../../core/CmdUtils'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { TimeManager } from '../../core/TimeManager'
import { hasSeenCall } from '../../hud/rows/calls'
import { UIPanel } from '../../ui/panels/UIPanel'
import { isBound } from '../../world/map/mapTravel'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import type { GameActivityRow } from '../tables'

/** Within this many cells one sees who receives the guests. */
const IN_SIGHT = 12
/** Seconds until it closes by itself; its button stays. */
const SHOWN = 20

/** A game that begins at its hour is open now, and this is the way. */
export default class ActivityPop extends UIPanel {
  readonly imgIcon = this.sprite('imgIcon')
  readonly txtName = this.label('txtName')
  readonly txtTime = this.label('txtTime')
  /** What one does there. */
  readonly txtDesc = this.label('txtDesc')
  readonly btnGo = this.button('btnGo', () => this.#go())
  #row: GameActivityRow | undefined
  #timer = 0

  override onLoad(): void {
    super.onLoad()
    this.mark('phone', ConfigAPI.isMobile)
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.MAP_ENTER, () => this.#closeWhenThere())
    events.addEvent(EventType.CRITTER_POS_CHANGE, id => id === GameAPI.selfId && this.#closeWhenThere())
    events.addEvent(EventType.OPEN_UI, panel => this.#closeWhenThere(panel))
    events.addEvent(EventType.SYSTEM_CLOSE, ({ id, activityId }) => {
      if (this.#row && [id, activityId].includes(this.#row.id)) this.closeSelf()
    })
  }

  override refresh(id?: string | number | null): void {
    const row = ActiveConfigManager.getGameActivityById(String(id))
    if (!row) return
    this.#row = row
    const [, icon] = (row.nameRes && ActiveConfigManager.getActiveTitleUrl(row.id)) || []
    void this.imgIcon.load(icon ?? 'huodong')
    this.txtName.text = row.name ?? ''
    this.txtTime.text = row.openTime ?? ''
    this.txtDesc.text = row.desc2 ?? ''
    TimeManager.clearTimer(this.#timer)
    this.#timer = TimeManager.doOnce(() => this.closeSelf(), SHOWN)
    this.#closeWhenThere()
  }
  override preClose(): void {
    TimeManager.clearTimer(this.#timer)
    if (this.#row) hasSeenCall(this.#row.id)
  }

  #go(): void {
    CmdUtils.doCmd(this.#row?.npcId)
    this.closeSelf()
  }

  /** Other buttons lead there, too; fallen players, and those in a fight of their own, aren't called away. */
  #closeWhenThere(panel?: string): void {
    if (this.#row && (isInFight() || isThere(this.#row, panel))) this.closeSelf()
  }
}

const isInFight = (): boolean => GameAPI.self?.isDead() === true || isBound()

function isThere({ npcId: [word, goal] = [], mapId = [] }: GameActivityRow, panel?: string): boolean {
  const map = GameAPI.curMapId
  if (mapId.includes(map) || (word === 'enter' && goal === map)) return true
  if (word === 'show') return goal === panel
  const host = word === 'flynpc' ? DataManager.getData('NpcCfg', String(goal)) : undefined
  const { x, y } = GameAPI.self?.getLogicPos() ?? { x: Number.NaN, y: Number.NaN }
  return host?.mapId === map && Math.hypot(host.initX - x, host.initY - y) <= IN_SIGHT
}
