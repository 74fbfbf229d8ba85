import { DataManager } from '../../config/DataManager'
import { CmdUtils } from '../../core/CmdUtils'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { TimeManager } from '../../core/TimeManager'
import { storeInvitation } from '../../hud/rows/invitations'
import { UIPanel } from '../../ui/panels/UIPanel'
import { isBound } from '../../world/map/mapTravel'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import type { GameActivityRow } from '../tables'

/** The greatest distance in cells at which the player is near the NPC of a game. */
const NEAR = 12
/** The seconds after which the window closes by itself. Its button stays. */
const SHOWN_SECONDS = 20

/** The invitation to a game that has just begun, with a button that takes the player there. */
export default class ActivityPop extends UIPanel {
  readonly imgIcon = this.sprite('imgIcon')
  readonly txtName = this.label('txtName')
  readonly txtTime = this.label('txtTime')
  /** The description of the game. */
  readonly txtDesc = this.label('txtDesc')
  readonly btnGo = this.button('btnGo', () => this.#go())
  #row: GameActivityRow | undefined
  #timer = 0

  override onLoad(): void {
    super.onLoad()
    this.mark('phone', ConfigAPI.isMobile)
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.MAP_ENTER, () => this.#closeIfUseless())
    events.addEvent(EventType.CRITTER_POS_CHANGE, id => id === GameAPI.selfId && this.#closeIfUseless())
    events.addEvent(EventType.OPEN_UI, panel => this.#closeIfUseless(panel))
    events.addEvent(EventType.SYSTEM_CLOSE, ({ id, activityId }) => {
      if (this.#row && [id, activityId].includes(this.#row.id)) this.closeSelf()
    })
  }

  override refresh(id?: string | number | null): void {
    const row = ActiveConfigManager.getGameActivityById(String(id))
    if (!row) return
    this.#row = row
    const icon = row.nameIcon && RemoveLoadUtils.getImgUrl(row.nameIcon, '.png', IMG_URL_TYPE.ACTIVE_ICON)
    void this.imgIcon.load(icon || 'huodong')
    this.txtName.text = row.name ?? ''
    this.txtTime.text = row.openTime ?? ''
    this.txtDesc.text = row.desc2 ?? ''
    TimeManager.clearTimer(this.#timer)
    this.#timer = TimeManager.doOnce(() => this.closeSelf(), SHOWN_SECONDS)
    this.#closeIfUseless()
  }
  /** Stores that the player has seen the invitation, so that it doesn't open again. */
  override preClose(): void {
    TimeManager.clearTimer(this.#timer)
    if (this.#row) storeInvitation(this.#row.id)
  }

  #go(): void {
    CmdUtils.doCmd(this.#row?.npcId)
    this.closeSelf()
  }

  /** Closes the window when the player has arrived, is dead, or is in a fight that he can't leave. */
  #closeIfUseless(panel?: string): void {
    if (this.#row && (cannotLeave() || isThere(this.#row, panel))) this.closeSelf()
  }
}

const cannotLeave = (): boolean => GameAPI.self?.isDead() === true || isBound()

/**
 * Whether the player has arrived: on the map of the game, in its window, or near its NPC. The command of the game is
 * `['enter', map]`, `['show', window]` or `['flynpc', npc]`.
 */
function isThere({ npcId: [word, goal] = [], mapId = [] }: GameActivityRow, panel?: string): boolean {
  const map = GameAPI.curMapId
  if (mapId.includes(map) || (word === 'enter' && goal === map)) return true
  if (word === 'show') return goal === panel
  const npc = word === 'flynpc' ? DataManager.getData('NpcCfg', String(goal)) : undefined
  const position = GameAPI.self?.getLogicPos()
  if (!position || npc?.mapId !== map) return false
  return Math.hypot(npc.initX - position.x, npc.initY - position.y) <= NEAR
}
