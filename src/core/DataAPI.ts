import { DataManager } from '../config/DataManager'
import { format } from '../config/Lang'
import type { ThingRow } from '../items/tables'
import { GameAPI } from './GameAPI'
import { all, first, type Id } from './rowQueries'

/** The types of the rows in the VIP table. */
const MEMBERSHIP = 1
const SOUL_RING = 2
/** The highest category of equipment in the pick-up settings. Higher ones are of other items. */
const MAX_GEAR_CATEGORY = 100

/** Queries on the design tables that several features share. Queries of a single feature are in its own folder. */
export class DataAPI {
  /** The text of a row of `LangCfg`; empty if there is none. */
  static getLang(key: Id): string {
    return String(DataManager.getData('LangCfg', key)?.value ?? '')
  }
  /** The same, with the values in place of each "%s". */
  static getLangArgs(key: Id, ...values: unknown[]): string {
    return format(DataAPI.getLang(key), ...values)
  }
  /** The row of a monster, or else of a thing to collect. */
  static getMonsterData(id: Id) {
    return DataManager.getData('MonsterCfg', id) ?? DataManager.getData('CollectCfg', id)
  }
  static getNpcFunParByNpcId(npcid: Id) {
    return first('NpcFunParCfg', { npcid })
  }
  static getNpcsByMapId(mapId: Id) {
    return all('NpcCfg', { mapId })
  }
  /** Whether the small map shows the names of dead bosses in grey. */
  static getMiniMapCfgByMapId(mapId: Id): boolean {
    return !!first('MapMiniCfg', { mapId, bossNameGray: 1 })
  }
  /** The row for a level of the footprints (足迹). */
  static getZujiByLevel(level: Id) {
    return first('ZujiCfg', { level })
  }
  /** The model of the footprints at a level. */
  static getZujiResId(level: Id): number {
    return DataAPI.getZujiByLevel(level)?.res ?? 0
  }
  /** The row for a level of the halo (光环). */
  static getGuangHuanLevel(level: Id) {
    return first('GuangHuanCfg', { level })
  }
  static getGemData(gemId: Id) {
    return first('EquipGemCfg', { gemId })
  }
  /** The player's level in a position of divine authority (神权). If it is listed twice, the last entry counts. */
  static getShenQuanLevelByCfgPos(pos: Id): number {
    return GameAPI.me.shenQuanData.findLast(entry => entry.pos === Number(pos))?.level ?? 0
  }
  /**
   * The row of a position of divine authority at the player's level there. With `atLeast1`, it is that of the first
   * level until he has reached it.
   */
  static getShenQuanDataByPos(pos: Id, { atLeast1 = false } = {}) {
    const level = DataAPI.getShenQuanLevelByCfgPos(pos) || (atLeast1 ? 1 : 0)
    return first('ShenQuanLevelCfg', { level, place: pos })
  }
  /** All items or pieces of gear of a category in the pick-up settings. */
  static getThingsOfCategory(classify: number): ThingRow[] {
    const rows: readonly ThingRow[] =
      DataManager.getDatas(classify > MAX_GEAR_CATEGORY ? 'ItemCfg' : 'EquipCfg') ?? []
    return rows.filter(row => row.classify === classify)
  }
  /** The row that says where players get an item. */
  static getGameHelpCfgByItemId(showId: Id) {
    return first('HelpCfg', { showId })
  }
  /** The membership of a level; with the type `SOUL_RING`, the soul ring of that level. */
  static getVipData(lv: Id, type: Id = MEMBERSHIP) {
    return first('VipCfg', { lv, type })
  }
  static getSoulRing(lv: Id) {
    return DataAPI.getVipData(lv, SOUL_RING)
  }
}
