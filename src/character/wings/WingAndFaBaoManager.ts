import type { BondLevel, ChosenLook, IntId, TierStar } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { all, type Id, rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { modelOfLook } from '../../world/figures/lookModels'
import { updateCritterModel } from '../../world/figures/mapLooks'
import type { BondRow, LadderRow } from './tables'
import { fabao, type WornTrack, wing } from './tracks'

type Ladder = WornTrack['ladder']
type Bonds = WornTrack['bonds']

const bus = EventUtils.instance

/** The player's progress with wings or fabao. */
interface Position {
  /** False before the first step. Then `row` is the first one, and the next step unlocks it. */
  isAwake: boolean
  row: LadderRow | undefined
  /** The next star; undefined at the highest, or if it opens only on a later day of the server. */
  next: LadderRow | undefined
}

/** Common functions for wings and fabao: their rows, their looks, and storing what the server sends. */
export class WingAndFaBaoManager {
  // ---- rows ----

  /** The row at a position among all stars. */
  static getCfgByShowid(table: Ladder, showid: number): LadderRow | undefined {
    return rows(table).find(row => row.showid === showid)
  }
  /** The row of a star. `type` is its tier. */
  static getCfgByTypeAndstar(table: Ladder, type: Id, star: Id): LadderRow | undefined {
    return DataManager.getData(table, `${type}_${star}`)
  }
  /** The rows of star 0, before the first step. */
  static getCfgByStar(table: Ladder): LadderRow[] {
    return all(table, { star: 0 })
  }
  /** The row of the first member of each bond. */
  static getCfgToType(table: Bonds): BondRow[] {
    return all(table, { star: 0, subtype: 0 })
  }
  /** The rows of a bond's three members at a level. `type` is the bond, `star` the level. */
  static getCfgByTypyAndStarToSubType(table: Bonds, type: Id, star: Id): BondRow[] {
    return all(table, { type, star })
  }
  /** The skills of a bond, each for a level that all members have reached. */
  static getCfgByType(table: WornTrack['bondSkills'], type: Id) {
    return all(table, { type })
  }

  /** The player's star, and the next one. */
  static position({ ladder, at }: WornTrack): Position {
    const { [at.tier]: tier, [at.star]: star } = GameAPI.me
    // before the first step the player's tier is 0, but the row of star 0 belongs to tier 1
    const row = WingAndFaBaoManager.getCfgByTypeAndstar(ladder, Math.max(1, tier), star)
    const next = row && WingAndFaBaoManager.getCfgByShowid(ladder, row.showid + 1)
    const isOpen = next && ServerTimeUtils.getOpenServerDay() >= next.openSvrTime
    return { isAwake: tier >= 1, row, next: isOpen ? next : undefined }
  }

  // ---- owned skins and bonds ----

  static checkWingSkinIsActive(id: Id): boolean {
    return owns(wing, id)
  }
  static checkFabaoSkinIsActive(id: Id): boolean {
    return owns(fabao, id)
  }

  static intWingFettersList(list: readonly BondLevel[]): void {
    initBonds(wing, list)
  }
  static intFabaoFettersList(list: readonly BondLevel[]): void {
    initBonds(fabao, list)
  }

  // ---- messages from the server ----

  /** Stores the tier and the star of the wings, also if they are 0. */
  static setWingUpLv({ tier, star }: TierStar): void {
    GameAPI.me.wingType = tier
    GameAPI.me.wingStar = star
    bus.emit('CHIBANG_LV_UP')
  }
  /** Stores the tier and the star of the fabao. Unlike with the wings, a 0 in the message leaves the old value. */
  static setFabaoUpLv({ tier, star }: TierStar): void {
    if (tier) GameAPI.me.fabaoType = tier
    if (star) GameAPI.me.fabaoStar = star
    bus.emit('FABAO_LV_UP')
  }

  /** Stores the chosen look of the wings, and shows it. */
  static setWingHuanHua(message: ChosenLook): void {
    if (wear(wing, message) && GameAPI.self) updateCritterModel(GameAPI.self.getData())
    bus.emit('CHIBANG_HUANHUA')
  }
  /** Stores the chosen look of the fabao, and shows it. */
  static setFabaoHuanHua(message: ChosenLook): void {
    if (wear(fabao, message) && GameAPI.self) {
      updateCritterModel(GameAPI.self.getData())
      // the fabao floats beside the figure and is drawn separately
      GameAPI.self.updateAttValue(fabao.shown)
    }
    bus.emit('FABAO_HUANHUA')
  }

  /** Adds a new skin of the wings. */
  static getNewWing({ id: skin }: IntId): void {
    if (skin) GameAPI.me.wingSkinList.push(skin)
    bus.emit('CHIBANG_JH')
  }
  /** Adds a new skin of the fabao. */
  static getNewFabao({ id: skin }: IntId): void {
    if (skin) GameAPI.me.fabaoSkinList.push(skin)
    bus.emit('FABAO_JH')
  }

  /** Stores the level of a member of a bond between wings. */
  static getWingFetters(message: BondLevel): void {
    setBond(wing, message)
    bus.emit('CHIBANG_FETTERS')
  }
  /** Stores the level of a member of a bond between fabao. */
  static getFabaoFetters(message: BondLevel): void {
    setBond(fabao, message)
    bus.emit('FABAO_FETTERS')
  }
}

/** Whether the player owns a skin. */
export const owns = ({ at }: WornTrack, skin: Id): boolean =>
  GameAPI.me[at.skins].some(owned => Number(owned) === Number(skin))

/** The key of a bond's member in the player's record. */
export const bondKey = (bond: Id, member: Id): string => `${bond}_${member}`

/** Stores the levels of the bonds' members. Members that the server doesn't name aren't unlocked (-1). */
function initBonds({ bonds, at }: WornTrack, list: readonly BondLevel[]): void {
  const levels = GameAPI.me[at.bonds]
  for (const { type, subtype } of all(bonds, { star: 0 })) levels[bondKey(type, subtype)] = -1
  for (const { bond, member, lv } of list) levels[bondKey(bond, member)] = lv
}
function setBond({ at }: WornTrack, { bond, member, lv }: BondLevel): void {
  GameAPI.me[at.bonds][bondKey(bond, member)] = lv
}

/** Stores the chosen look; a 0 in the message leaves the old value. Returns true if the figure has to be redrawn. */
function wear({ name, at, shown }: WornTrack, { kind, look }: ChosenLook): boolean {
  if (kind) GameAPI.me[at.lookKind] = kind
  if (look) GameAPI.me[at.look] = look
  const res = modelOfLook(name, kind, look)
  if (res === GameAPI.numberOf(shown)) return false
  GameAPI.setPlayerValue(shown, res)
  return true
}
