// The entry script of the game for `../ground.ts`: the game itself, and a record of when the player sees what on a new
// map. Modules of later rooms are only imported once the player is in the world, so that they are loaded as usual.
import '../../src/app/start'
import { ATT } from '../../src/config/ATT'
import { ConfigAPI } from '../../src/core/ConfigAPI'
import { EventType } from '../../src/core/EventType'
import { EventUtils } from '../../src/core/EventUtils'
import { GameAPI } from '../../src/core/GameAPI'
import { assets } from '../../src/engine/assets'
import { type ModelFrames, PREVIEW } from '../../src/engine/frames'
import type { DressComp } from '../../src/world/figures/DressComp'

export type Sight =
  | 'map'
  | 'ground'
  | 'self'
  | 'sharp'
  | 'wholeGround'
  | 'monster'
  | 'stands'
  | 'walks'
  | 'blow'
  | 'allStand'
  | 'allWalk'

/** When something was first seen, and the addresses of the files without which it can't be. */
export interface Seen {
  at: number
  files: string[]
}
let seen: Partial<Record<Sight, Seen>> = {}
/** Seconds in which a monster in sight moved without moving its legs. */
let slid = 0

/** Ms between two looks. */
const INTERVAL = 100

const note = (sight: Sight, isSeen: boolean, files: readonly string[] = []) => {
  if (isSeen) seen[sight] ??= { at: Date.now(), files: files.map(file => new URL(file, location.href).href) }
}

const importWorld = async () => ({
  ...(await import('../../src/world/figures/CritterManager')),
  ...(await import('../../src/world/figures/CritterConst')),
  ...(await import('../../src/world/map/MapLayer')),
  ...(await import('../../src/world/map/MapScene')),
  ...(await import('../../src/world/map/mapSources')),
  ...(await import('../../src/core/loading/RemoveLoadUtils')),
})
type World = Awaited<ReturnType<typeof importWorld>>

/** The tiles of the ground that the middle of the screen shows, or the whole screen, with whether each is there. */
function tiles(
  { MapLayer, MapScene, mapSources }: World,
  share: number,
): { file: string; isThere: boolean }[] {
  const { mapTile, mapRes } = MapLayer.instance ?? {}
  const camera = MapScene.instance?.getCameraPos()
  if (!mapTile || !mapRes || !camera) return []
  const { tileWidth, tileHeight, colCount, rowCount, mAdded } = mapTile
  const { width, height } = ConfigAPI.curViewSize
  const range = (middle: number, length: number, tile: number, count: number) => {
    const first = Math.max(0, Math.floor((middle - (length * share) / 2) / tile))
    const last = Math.min(count - 1, Math.floor((middle + (length * share) / 2) / tile))
    return Array.from({ length: last - first + 1 }, (_, i) => first + i)
  }
  return range(-camera.y, height, tileHeight, rowCount).flatMap(row =>
    range(camera.x, width, tileWidth, colCount).map(column => ({
      file: mapSources.tile(mapRes, `r${row + 1}_c${column + 1}`),
      isThere: mAdded[row * colCount + column] === 1,
    })),
  )
}

function look(world: World): void {
  const { CritterManager, CritterType, ActionType, ModelType, MapLayer, MapScene, mapSources } = world
  const layer = MapLayer.instance
  // before that, another picture covers the world
  if (!layer || document.querySelector('.before-world')) return
  note('ground', layer.isLoaded && layer.node?.active === true, [mapSources.small(layer.mapRes)])
  if (!seen.map) return
  note('self', GameAPI.self?.isDressed === true)
  for (const [sight, share] of [
    ['sharp', 0.5],
    ['wholeGround', 1],
  ] as const) {
    const all = tiles(world, share)
    note(
      sight,
      all.length > 0 && all.every(({ isThere }) => isThere),
      all.map(({ file }) => file),
    )
  }

  const held = new Set(assets.heldUrls)
  /** The address of a figure's own pictures for the first of these actions that it has; undefined until they are loaded. */
  const own = (body: DressComp | null | undefined, ...types: number[]): string | undefined => {
    // the property is protected
    const actions = body && (Reflect.get(body, 'model') as ModelFrames | null)?.actions
    const frames = types.map(type => actions?.[type]).find(Boolean)
    const file = frames && world.RemoveLoadUtils.root + frames.sheet
    return file && held.has(file) ? file : undefined
  }
  const monsters = CritterManager.instance
    .getCritterByType(CritterType.MONSTER)
    .filter(
      monster =>
        !monster.isDead() &&
        monster.node.active &&
        MapScene.instance?.shows(monster.node) &&
        // creatures that players have summoned came with them from the town
        !monster.getData().getString(ATT.net_owner_id),
    )
    .map(monster => {
      const body = monster.dressComps[ModelType.Cloth]
      const { actionType } = monster
      const isBlow = [ActionType.ATTACK, ActionType.ATTACK1, ActionType.ATTACK2].includes(actionType)
      return {
        monster: monster.isDressed ? (own(body, PREVIEW) ?? own(body, ActionType.Stand)) : undefined,
        stands: own(body, ActionType.Stand),
        walks: own(body, ActionType.WALK, ActionType.RUN),
        isWalking: actionType === ActionType.WALK || actionType === ActionType.RUN,
        blow: isBlow ? own(body, actionType, ActionType.ATTACK) : undefined,
      }
    })
  for (const [sight, all] of [
    ['monster', null],
    ['stands', 'allStand'],
    ['walks', 'allWalk'],
    ['blow', null],
  ] as const) {
    const files = monsters.flatMap(monster => monster[sight] ?? [])
    note(sight, files.length > 0, files.slice(0, 1))
    if (all) note(all, files.length > 0 && files.length === monsters.length, [...new Set(files)])
  }
  if (monsters.some(({ monster, isWalking, walks }) => monster && isWalking && !walks))
    slid += INTERVAL / 1000
}

function beginAnew(): void {
  seen = {}
  slid = 0
}
EventUtils.instance.on(EventType.MAP_WILL_CHANGE, beginAnew)
EventUtils.instance.on(EventType.MAP_LOADED, () => note('map', true))

let loadedWorld: World | null = null
setInterval(async () => {
  if (!GameAPI.self) return
  loadedWorld ??= await importWorld()
  look(loadedWorld)
}, INTERVAL)

const inside = {
  /**
   * Presses the button for automatic fights, which leads from a town to the hunting ground, and waits until the player
   * leaves. Returns when it was pressed.
   */
  async hunt(): Promise<number> {
    const { toggleAutoFight } = await import('../../src/hud/screen/AutoBox')
    const at = Date.now()
    const departure = new Promise(done => EventUtils.instance.once(EventType.MAP_WILL_CHANGE, done))
    toggleAutoFight()
    await departure
    return at
  },
  look: () => ({ map: GameAPI.self ? GameAPI.curMapId : '', seen, slid }),
}
export type Ground = typeof inside
Object.assign(globalThis, { inside })
