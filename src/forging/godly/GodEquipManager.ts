import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { all, first } from '../../core/rowQueries'
import { rowIdOf } from '../../items/things/rows'
import { slotLevel } from '../../items/worn/levels'
import type { AppraisalRow, BestPiece, MakeRow } from './tables'

/** Queries for the workshops for divine gear (神装). */
export class GodEquipManager {
  /** The pieces of a workshop, one for each slot, with the highest values at the player's level. */
  static getDatasByNpcid(npcId: string): BestPiece[] {
    const { level } = GameAPI.me
    const best = new Map<number, BestPiece>()
    // the rows are sorted by level; players below the first one see its values
    for (const row of all('GodEquipNpcCfg', { npcId }))
      if (row.level <= level || !best.has(row.place)) best.set(row.place, row)
    return [...best.values()]
  }
  /** The blueprints for a slot, with what the pieces cost. */
  static getMakeDatasByPlace(place: number): MakeRow[] {
    return all('GodEquipMakeCfg', { place })
  }
  /** The unappraised pieces for a slot, with what their appraisal costs. */
  static getJdDatasByPlace(place: number): AppraisalRow[] {
    return all('GodEquipJdCfg', { place })
  }
  /** Whether the item is a gem for divine gear. Those for equipment slots are in another table. */
  static isGem(itemId: string | number): boolean {
    return DataManager.getData('GemCfg', rowIdOf(itemId)) !== undefined
  }

  /** The number of a smith's workshop, from 1; 0 if the id isn't that of a smith. */
  static getMapIndexByNpcId(npcId: string): number {
    return first('GodEquipNpcCfg', { npcId })?.index ?? 0
  }
  /** The smith of the workshop with a number. */
  static getNpcIdByMapIndex(index: number): string {
    return first('GodEquipNpcCfg', { index })?.npcId ?? ''
  }

  /** How many more losses the insurance of a slot covers. */
  static getEquipTouBaoTimes(putSpace: number, container: number): number {
    return slotLevel('touBaoList', container, putSpace)
  }
}
