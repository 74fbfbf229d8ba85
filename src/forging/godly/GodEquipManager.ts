import { slotLevel } from '../../items/worn/levels'

/** What the workshops of divine gear know. */
export class GodEquipManager {
  /** How often the piece in a slot is still kept when its wearer falls. */
  static getEquipTouBaoTimes(putSpace: number, container: number): number {
    return slotLevel('touBaoList', container, putSpace)
  }
}
