import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { all, first } from '../../core/rowQueries'
import { bare } from '../../items/things/rows'
import { slotLevel } from '../../items/worn/levels'
import type { AppraisalRow, BestPiece, MakeRow } from './tables'

/** What the workshops for divine gear can do. */
export class GodEquipManager {
  /** The best that the pieces of a workshop can be, one for each place. They grow with the player. */
  static getDatasByNpcid(npcId: string): BestPiece[] {
    const { level } = GameAPI.me
    const best = new Map<number, BestPiece>()
    for (const row of all('GodEquipNpcCfg', { npcId }))
      if (row.level <= level || !best.has(row.place)) best.set(row.place, row)
    return [...best.values()]
  }
  static getMakeDatasByPlace(place: number): MakeRow[] {
    return all('GodEquipMakeCfg', { place })
  }
  static getJdDatasByPlace(place: number): AppraisalRow[] {
    return all('GodEquipJdCfg', { place })
  }
  /** The gems that go into divine gear are others than those of worn gear's slots. */
  static isGem(itemId: string | number): boolean {
    return DataManager.getData('GemCfg', bare(itemId)) !== undefined
  }

  static getMapIndexByNpcId(npcId: string): number {
    return first('GodEquipNpcCfg', { npcId })?.index ?? 0
  }
  static getNpcIdByMapIndex(index: number): string {
    return first('GodEquipNpcCfg', { index })?.npcId ?? ''
  }

  /** How often the piece in a slot is still kept when its wearer falls. */
  static getEquipTouBaoTimes(putSpace: number, container: number): number {
    return slotLevel('touBaoList', container, putSpace)
  }
}
