import { CritterType, MAP_STATE, MAP_SWITCH, ROAD_TYPE } from '../figures/CritterConst'
import { readMapFile } from './mapFile'

/** The status of a cell has the `ROAD_TYPE` in its lowest seven bits, and the area above them. */
const ROAD = 0x7f
const AREA_SHIFT = 7

/** A figure that occupies its cell. */
export interface Occupant {
  readonly type: CritterType
  readonly logicX: number
  readonly logicY: number
  isDead(): boolean
}
/** The bits of a cell in `critterBlockData`. */
const PLAYER_HERE = 1
const MONSTER_HERE = 2
const marks: Partial<Record<CritterType, number>> = {
  [CritterType.PLAYER]: PLAYER_HERE,
  [CritterType.MONSTER]: MONSTER_HERE,
}

/**
 * The cells of a map: ground and area of each, and what changes about them during the game. Until the map file has been
 * loaded there are no cells, and every position is outside of the map.
 */
export class MapGrid {
  /** The grid of the current map. */
  static current: MapGrid | null = null

  imageWidth = 0
  imageHeight = 0
  tileWidth = 0
  tileHeight = 0
  cellCols = 0
  cellRows = 0
  isLoaded = false

  /** Per cell: bit 0 for half transparent figures, bits 1 to 7 the `ROAD_TYPE`, the higher bits the area. */
  blockData: Uint16Array | null = null
  /** Per cell the figures on it: `PLAYER_HERE`, `MONSTER_HERE`, both or none. */
  critterBlockData: Uint16Array | null = null
  /** Whether players may fight, by area. */
  mapAreaPk: Record<number, boolean> = {}
  /** Areas that are closed (1) or opened (any other number) at the moment. */
  areaBlock: Record<number, number> = {}
  /** Whether an area has been closed or opened since the map was entered. */
  areaBlockChange = false
  /** 1 for each kind of figure (`MAP_SWITCH`) that blocks its cell on this map. */
  readonly blockSwitchs: number[] = new Array(MAP_SWITCH.count).fill(0)

  decodeData(bytes: ArrayBuffer | Uint8Array): void {
    const file = readMapFile(bytes)
    this.isLoaded = true
    this.imageWidth = file.imageWidth
    this.imageHeight = file.imageHeight
    this.tileWidth = file.tileWidth
    this.tileHeight = file.tileHeight
    this.cellCols = file.cellCols
    this.cellRows = file.cellRows
    this.blockData = file.cells
    this.critterBlockData = new Uint16Array(file.cells.length)
    this.mapAreaPk = file.areas
    this.areaBlock = {}
  }

  getCellCols(): number {
    return this.cellCols
  }
  getCellRows(): number {
    return this.cellRows
  }

  checkPosInMap(x: number, y: number): boolean {
    return x >= 0 && y >= 0 && x < this.cellCols && y < this.cellRows
  }

  /** The ground and area of a cell: the `ROAD_TYPE` in the low seven bits, the area above them. */
  getLogicStatus(x: number, y: number): number {
    if (!this.checkPosInMap(x, y)) return MAP_STATE.BLOCK
    return this.blockData ? (this.blockData[y * this.cellCols + x] as number) >> 1 : MAP_STATE.NORMAL
  }

  /** The number of a cell's area; 0 outside of all areas. */
  getArea(x: number, y: number): number {
    return this.getLogicStatus(x, y) >> AREA_SHIFT
  }

  /** Whether nobody may enter a cell, because of its ground or because a figure blocks it. */
  getLogicBlock(x: number, y: number): boolean {
    if (!this.blockData || !this.checkPosInMap(x, y)) return true
    const critters = this.critterBlockData?.[y * this.cellCols + x] ?? 0
    if (critters !== 0) {
      if (critters & PLAYER_HERE && this.blockSwitchs[MAP_SWITCH.player_block] === 1) return true
      if (critters & MONSTER_HERE && this.blockSwitchs[MAP_SWITCH.monster_block] === 1) return true
    }
    return this.getGroundBlock(x, y)
  }

  /** Whether the ground of a cell is blocked. Figures on it don't matter. */
  getGroundBlock(x: number, y: number): boolean {
    if (!this.blockData || !this.checkPosInMap(x, y)) return true
    const status = (this.blockData[y * this.cellCols + x] as number) >> 1
    if (this.areaBlockChange) {
      const area = status >> AREA_SHIFT
      // an area that was closed or opened is so everywhere, whatever its ground
      const state = area > 0 ? this.areaBlock[area] : undefined
      if (state !== undefined) return state === 1
    }
    return (status & ROAD) >= ROAD_TYPE.HINDER
  }

  /** Whether players may fight each other in an area. */
  checkAreaCanPk(area: number): boolean {
    return this.mapAreaPk[area] ?? true
  }

  /**
   * Whether a figure on the cell is half transparent. With `lookBelow` also if somebody is on one of the two cells in
   * front of it, except in the last two rows of the map.
   */
  checkCellIsAlpha(x: number, y: number, lookBelow = false): boolean {
    if (!this.blockData || !this.checkPosInMap(x, y)) return false
    const cell = y * this.cellCols + x
    if ((this.blockData[cell] as number) & 1) return true
    if (!lookBelow || y + 2 >= this.cellRows) return false
    const critters = this.critterBlockData
    return !!critters && (critters[cell + this.cellCols] !== 0 || critters[cell + 2 * this.cellCols] !== 0)
  }

  /** Decides whether a kind of figure (`MAP_SWITCH`) blocks its cell: 1 if it does. */
  setSwitch(index: number, value: number): void {
    if (index < MAP_SWITCH.count) this.blockSwitchs[index] = value
  }

  /** Updates which figures occupy which cells, if the map has a rule for it. */
  markCritters(critters: readonly Occupant[]): void {
    const cells = this.critterBlockData
    if (!cells || !this.blockSwitchs.includes(1)) return
    cells.fill(0)
    for (const critter of critters) {
      const { type, logicX: x, logicY: y } = critter
      const mark = marks[type]
      if (!mark || critter.isDead() || !this.checkPosInMap(x, y)) continue
      const cell = y * this.cellCols + x
      cells[cell] = (cells[cell] as number) | mark
    }
  }

  /** Closes an area (1), or opens it (any other number). */
  setAreaBlockState(area: number, state: number): void {
    if (!this.isLoaded) return
    this.areaBlockChange = true
    this.areaBlock[area] = state
  }

  /** Forgets which figures occupy which cells. */
  resetDynamicBlock(): void {
    this.critterBlockData?.fill(0)
  }

  /** Forgets all changes of the last map, because the next one has the same grid. */
  changeMapAndResNotChange(): void {
    this.resetDynamicBlock()
    this.areaBlockChange = false
    this.areaBlock = {}
    this.blockSwitchs.fill(0)
  }
}
