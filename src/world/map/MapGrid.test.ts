import { describe, expect, test } from 'vitest'
import { writeMapFile } from '../../../content/maps/mapFile'
import { CritterType, MAP_STATE, MAP_SWITCH, ROAD_TYPE } from '../figures/CritterConst'
import { MapGrid } from './MapGrid'
import { readMapFile } from './mapFile'

/** The value of a cell in the map file; `alpha` is 1 if figures on it are half transparent. */
const cell = (road: number, area = 0, alpha = 0) => (area << 8) | (road << 1) | alpha

function load(cols: number, values: number[], areas: Record<number, boolean> = {}): MapGrid {
  const grid = new MapGrid()
  grid.decodeData(
    writeMapFile({
      imageWidth: cols * 50,
      imageHeight: 999,
      tileWidth: 512,
      tileHeight: 256,
      cellCols: cols,
      cellRows: values.length / cols,
      cells: Uint16Array.from(values),
      areas,
    }),
  )
  return grid
}

test('a written map file can be read back, including long runs', () => {
  // 700 equal cells take several runs, since a run has at most 255
  const cells = Uint16Array.from({ length: 40 * 30 }, (_, i) => (i < 700 ? 0xfffe : i % 7))
  const map = {
    imageWidth: 2000,
    imageHeight: 1020,
    tileWidth: 512,
    tileHeight: 256,
    cellCols: 40,
    cellRows: 30,
    cells,
    areas: { 1: true, 200: false },
  }
  expect(readMapFile(writeMapFile(map))).toEqual(map)
})

test('reads files with empty runs, an odd number for their count, and runs beyond the last cell', () => {
  // a header of 28 bytes, three runs of three bytes, and one area
  const bytes = new Uint8Array(28 + 9 + 4)
  const view = new DataView(bytes.buffer)
  // two columns and two rows; 5 means two and a half runs, and the last one counts too
  view.setUint16(15, 2, true)
  view.setUint16(17, 2, true)
  view.setInt32(24, 5, true)
  // the value of the cells in each run, and their number
  for (const [i, [value, count]] of [
    [7, 0],
    [0x103, 1],
    [14, 200],
  ].entries() as Iterable<[number, [number, number]]>) {
    view.setUint16(28 + i * 3, value, true)
    bytes[30 + i * 3] = count
  }
  // area 3, with a number that isn't 1: players can't fight there
  view.setInt16(37, 1, true)
  bytes.set([3, 2], 39)
  const file = readMapFile(bytes)
  expect([...file.cells]).toEqual([0x103, 14, 14, 14])
  expect(file.areas).toEqual({ 3: false })
})

test('a cell’s value contains its ground, area and transparency', () => {
  const grid = load(
    2,
    [cell(ROAD_TYPE.MEADOW, 1, 1), cell(ROAD_TYPE.WALL, 3), 0, cell(ROAD_TYPE.DEEPWATER)],
    { 1: true, 3: false },
  )
  // area 1 and a meadow, which is ground 1
  expect(grid.getLogicStatus(0, 0)).toBe((1 << 7) | 1)
  expect(grid.checkCellIsAlpha(0, 0)).toBe(true)
  // deep water doesn't block anybody
  const blocks = [grid.getLogicBlock(0, 0), grid.getLogicBlock(1, 0), grid.getLogicBlock(1, 1)]
  expect(blocks).toEqual([false, true, false])
  expect([1, 2, 3].map(area => grid.checkAreaCanPk(area))).toEqual([true, true, false])
})

test('outside the map, and before its file is loaded, every cell is blocked', () => {
  for (const grid of [new MapGrid(), load(2, [0, 0])])
    for (const [x, y] of [
      [-1, 0],
      [2, 0],
      [0, 1],
      [0, -1],
    ] as const) {
      expect(grid.checkPosInMap(x, y)).toBe(false)
      expect(grid.getLogicBlock(x, y)).toBe(true)
      expect(grid.getLogicStatus(x, y)).toBe(MAP_STATE.BLOCK)
      expect(grid.checkCellIsAlpha(x, y, true)).toBe(false)
    }
})

describe('changes during the game', () => {
  test('an area can be opened and closed, but not before the file is loaded', () => {
    const early = new MapGrid()
    early.setAreaBlockState(3, 1)
    expect(early.areaBlockChange).toBe(false)

    const grid = load(3, [cell(ROAD_TYPE.WALL, 3), cell(0, 4), cell(ROAD_TYPE.WALL)])
    // 0 opens an area, 1 closes it; cells without an area don't change
    grid.setAreaBlockState(3, 0)
    grid.setAreaBlockState(4, 1)
    grid.setAreaBlockState(0, 0)
    expect([0, 1, 2].map(x => grid.getLogicBlock(x, 0))).toEqual([false, true, true])
    grid.changeMapAndResNotChange()
    expect([0, 1, 2].map(x => grid.getLogicBlock(x, 0))).toEqual([true, false, true])
  })

  test('players and monsters only block their cells while the switch for them is on', () => {
    const grid = load(4, [0, 0, 0, 0])
    const occupant = (type: CritterType, logicX: number, dead = false) => ({
      type,
      logicX,
      logicY: 0,
      isDead: () => dead,
    })
    const { PLAYER, MONSTER, SELF } = CritterType
    const blocked = () => {
      grid.markCritters([
        occupant(PLAYER, 0),
        occupant(MONSTER, 1),
        occupant(PLAYER, 2, true),
        occupant(SELF, 3),
        occupant(PLAYER, 9),
      ])
      return [0, 1, 2, 3].filter(x => grid.getLogicBlock(x, 0))
    }
    // a switch that doesn't exist is ignored
    grid.setSwitch(MAP_SWITCH.count, 1)
    expect(blocked()).toEqual([])
    grid.setSwitch(MAP_SWITCH.player_block, 1)
    expect(blocked()).toEqual([0])
    grid.setSwitch(MAP_SWITCH.monster_block, 1)
    expect(blocked()).toEqual([0, 1])
    grid.markCritters([occupant(PLAYER, 1)])
    expect([0, 1].map(x => grid.getLogicBlock(x, 0))).toEqual([false, true])
    grid.resetDynamicBlock()
    expect(grid.getLogicBlock(0, 0)).toBe(false)
  })

  test('the player is half transparent if others stand one or two rows in front of him', () => {
    const grid = load(1, [0, 0, 0, 0])
    // somebody is in the last of four rows
    grid.critterBlockData?.set([0, 0, 0, 1])
    // the last two rows aren't checked for figures in front of them
    expect([0, 1, 2].map(y => grid.checkCellIsAlpha(0, y, true))).toEqual([false, true, false])
    expect(grid.checkCellIsAlpha(0, 1)).toBe(false)
  })
})
