// A map without a screen, with figures on it. Tests advance its time by `step`.
import { afterEach, beforeEach, vi } from 'vitest'
import { writeMapFile } from '../../../content/maps/mapFile'
import { ATT } from '../../config/ATT'
import { useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { LoaderManager } from '../../core/loading/LoaderManager'
import { NetManager } from '../../core/net/NetManager'
import { PoolManager } from '../../core/PoolManager'
import { TimeManager } from '../../core/TimeManager'
import type { Frame, ModelFrames } from '../../engine/frames'
import { loop } from '../../engine/loop'
import { Node } from '../../engine/Node'
import { notes } from '../../engine/needs'
import { AStar } from '../map/AStar'
import { MapLayer } from '../map/MapLayer'
import plates from '../plates/feature'
import { SelfData } from '../player/SelfData'
import { BinManager } from './BinManager'
import type { Character } from './Character'
import type { Critter } from './Critter'
import type { CritterBase } from './CritterBase'
import { ActionType, CritterType, DIR, ModelType, ROAD_TYPE } from './CritterConst'
import { dataOf } from './CritterData'
import { CritterManager } from './CritterManager'
import figures from './feature'
import { packModels } from './models'

/** The columns and rows of the map. */
const SIZE = 40

/** The node of the whole map, with the layers of figures and plates. */
export let root: Node
/** The ground: plain road everywhere, until `setCell` or `block` changes it. */
export let map: MapLayer
/** The movement records that were sent to the server: [id, map, direction, x, y, mode]. */
export let sent: unknown[][]

const frames = (count: number): Frame[][] =>
  Array.from({ length: 8 }, () =>
    Array.from({ length: count }, () => ({ x: 0, y: 0, w: 40, h: 80, dx: -20, dy: -80 })),
  )
/** A model with eight frames for each action, which is a hundred pixels tall. */
const model = (id: number): ModelFrames => {
  const { Stand, WALK, RUN, DIE, ATTACK, DAIJI } = ActionType
  const actions = Object.fromEntries(
    [Stand, WALK, RUN, DIE, ATTACK, DAIJI].map(action => [action, { sheet: 's', dirs: frames(8) }]),
  )
  return { id: `${id}`, height: 100, actions }
}
const pack = (...ids: number[]) => packModels(ids.map(model))

/** Gives each test an empty map, without a screen and without a server. */
export function useEntities(): void {
  useFeatures(figures, plates)
  beforeEach(async () => {
    vi.spyOn(console, 'log').mockReturnValue()
    vi.spyOn(notes, 'write').mockReturnValue()
    vi.spyOn(console, 'error').mockReturnValue()
    // no file can be loaded
    vi.spyOn(LoaderManager, 'loadRes').mockImplementation((_path, done) =>
      (done as (error: unknown) => void)('none'),
    )
    sent = []
    vi.spyOn(NetManager.instance, 'sendBinaryMsg').mockImplementation((...record) => void sent.push(record))
    await new Promise<void>(done => PoolManager.getInstance().initPool(done))
    const bin = BinManager.getInstance()
    // a player and two monsters, and the hair of men and women
    bin.loadBinConfig(ModelType.Cloth, pack(2411, 601101, 601102))
    bin.loadBinConfig(ModelType.Hat, pack(2200, 2300))

    map = new MapLayer()
    map.mapId = 'm1'
    map.decodeData(
      writeMapFile({
        imageWidth: SIZE * 50,
        imageHeight: SIZE * 34,
        tileWidth: 512,
        tileHeight: 512,
        cellCols: SIZE,
        cellRows: SIZE,
        cells: new Uint16Array(SIZE * SIZE),
        areas: { 3: false },
      }),
    )
    AStar.instance.resetMap()
    root = Node.root('map')
    CritterManager.instance.attach(root.addChild(new Node('critters')), root.addChild(new Node('plates')))
  })
  afterEach(() => {
    CritterManager.destoryInstance()
    root.destroy()
    loop.sweep()
    map.dispose()
    TimeManager.destroyInstance()
    PoolManager.destroyInstance()
    BinManager.destroyInstance()
    GameAPI.selfData = GameAPI.self = null
    vi.restoreAllMocks()
  })
}

/** Sets ground and area of a cell, in the form of `blockData`. Area 3 of the map is safe. */
export function setCell(x: number, y: number, road: ROAD_TYPE, area = 0): void {
  if (map.blockData) map.blockData[y * SIZE + x] = ((area << 7) | road) << 1
}
export const block = (...cells: [x: number, y: number][]): void => {
  for (const [x, y] of cells) setCell(x, y, ROAD_TYPE.WALL)
}

/** Adds a figure of a type on a cell. */
export function add<C extends CritterBase = Critter>(
  id: string,
  type: CritterType,
  x: number,
  y: number,
  attributes: Partial<Record<ATT, unknown>> = {},
): C {
  const data = dataOf({
    [ATT.net_type]: type,
    [ATT.net_chrId]: id,
    [ATT.net_x]: x,
    [ATT.net_y]: y,
    [ATT.net_cloth]: type === CritterType.MONSTER ? 601101 : 2411,
    [ATT.net_dir]: DIR.DIR_DOWN,
    ...attributes,
  })
  return CritterManager.instance.addCritter<C>(id, data)
}

/** Adds the player himself, with the id "me" and level 100. */
export function addSelf(x: number, y: number): Character {
  const self = new SelfData()
  Object.assign(self, { id: 'me', serverId: 1, level: 100, curMapId: 'm1' })
  GameAPI.selfData = self
  GameAPI.self = add<Character>('me', CritterType.SELF, x, y)
  // the player and his figure share the same data
  Object.assign(self, { critterData: GameAPI.self.getData() })
  step(0)
  return GameAPI.self
}

/** Advances the time by `ms`, in frames of 20 ms. `step(0)` is a frame in which no time passes. */
export function step(ms: number): void {
  for (let left = ms; left >= 0; left -= 20) {
    const dt = Math.min(left, 20) / 1000
    TimeManager.instance.onFrame(dt)
    loop.step(dt)
    CritterManager.instance.onFrame(dt)
  }
}

export const cellOf = (critter: Critter) => [critter.logicX, critter.logicY]
export { ActionType, ATT, CritterType, DIR }
