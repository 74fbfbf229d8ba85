// The fixed parts of a map from the design tables: townspeople, and effects on cells.
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { PK_RELATION } from '../../config/enums'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { activeManager } from '../../needs/activeManager'
import { pfconst } from '../../needs/pfconst'
import { CritterType } from '../figures/CritterConst'
import { dataOf } from '../figures/CritterData'
import { CritterManager } from '../figures/CritterManager'
import { showAll } from '../figures/mapSight'
import type { NpcRow } from '../tables'
import { MapLayer } from './MapLayer'
import { CITY, FIRE } from './mapIds'

/** The area that is closed while the campfire burns. */
const FIRE_AREA = 2
/** Seconds until the area is closed, since the map file may still be loading. */
const FIRE_DELAY = 0.5
/** An arena that adds its effects itself. */
const WITHOUT_EFFECTS = 'm25011'

/** The rows of the current map. */
const rowsHere = <T extends { mapId: string }>(rows: readonly T[] | undefined): T[] =>
  (rows ?? []).filter(({ mapId }) => mapId === GameAPI.curMapId)

/** Adds townspeople and effects to the current map, unless they are there already. */
export function addNpc(): void {
  ConfigAPI.isFirstChangeMap = false
  showAll(rowsHere(DataManager.getDatas('NpcCfg')).filter(isNpcHere), place)
  if (GameAPI.curMapId === CITY) updateFireLater(!isNpcBlockGouHuo())
  placeEffects()
}

function place({ id, name, title = '', resId, initX, initY, dir }: NpcRow): void {
  const data = dataOf({
    [ATT.net_type]: CritterType.NPC,
    [ATT.net_chrId]: id,
    [ATT.net_name]: name,
    [ATT.net_title]: title,
    [ATT.net_cloth]: resId,
    [ATT.net_x]: initX,
    [ATT.net_y]: initY,
    [ATT.net_dir]: dir,
    [ATT.net_pk_relation]: PK_RELATION.FRIEND,
  })
  CritterManager.instance.addCritter(id, data)
}

/** Whether a townsperson is on his map today. */
export function isNpcHere(npc: NpcRow): boolean {
  return checkShowNpc(npc) && (npc.id !== FIRE || !isNpcBlockGouHuo())
}

/** Whether a townsperson may appear; some only do a number of days after the server's opening. */
export function checkShowNpc({ npcShowRule, npcShowRulePar }: NpcRow): boolean {
  return Number(npcShowRule) !== 1 || ServerTimeUtils.getOpenServerDay() >= Number(npcShowRulePar)
}

// ---- the campfire ----

/** Whether there is no campfire: its time is over, or the edition has none. */
export function isNpcBlockGouHuo(): boolean {
  if (!activeManager.checkKaohuoNpc()) return true
  const editions = DataManager.getData('ConstCfg', 'npcBlockGouHuo')?.value
  return editions ? String(editions).split('|').includes(pfconst.pid()) : false
}

/** Whether the fire's area has to be closed, now or as soon as possible. */
let shouldCloseFire = false

function updateFireLater(isClosed: boolean): void {
  shouldCloseFire = isClosed
  TimeManager.doOnce(updateFire, FIRE_DELAY)
}
function updateFire(): void {
  const layer = MapLayer.instance
  const { self } = GameAPI
  if (GameAPI.curMapId !== CITY) return
  if (!layer?.isLoaded) EventUtils.instance.once(EventType.MAP_LOADED, updateFire)
  // a player inside the area couldn't get out any more
  else if (shouldCloseFire && self && layer.getArea(self.logicX, self.logicY) === FIRE_AREA)
    EventUtils.instance.once(EventType.LOGIC_STATE_CHANGE, updateFire)
  else layer.setAreaBlockState(FIRE_AREA, shouldCloseFire ? 1 : 0)
}

// ---- effects ----

type Effect = [x: number, y: number, effectId: number]

/** The effects that were added, and their map. Maps that look alike share a layer. */
let placed: { layer: MapLayer; map: string; effects: Effect[] } | null = null

function placeEffects(): void {
  const layer = MapLayer.instance
  const map = GameAPI.curMapId
  if (!layer || (placed?.layer === layer && placed.map === map)) return
  if (placed?.layer === layer) for (const effect of placed.effects) layer.remMapEffect(...effect)
  const rows = map === WITHOUT_EFFECTS ? [] : rowsHere(DataManager.getDatas('MapEffectCfg'))
  const effects = rows
    .filter(({ effPos }) => effPos.length >= 2)
    .map(({ effPos: [x, y], effectId }): Effect => [Number(x), Number(y), effectId])
  for (const effect of effects) layer.addMapEffect(...effect)
  placed = { layer, map, effects }
}
