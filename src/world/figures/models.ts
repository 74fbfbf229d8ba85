// Models on their way to the client. Figures share their pictures between actions, and look to the left by those that look to
// the right: each picture is told once, and the left side not at all. Where they lie on a sheet mostly follows from their sizes.
import { type Columns, toColumns, toRows } from '../../config/columns'
import type { ActionFrames, Frame, ModelFrames } from '../../engine/frames'
import { shelves } from '../../engine/shelves'

interface PackedModel extends Omit<ModelFrames, 'actions'> {
  frames: { count: number; columns: Columns }
  /** By action: its sheet, and for each direction the places of its frames in the list. */
  actions: [action: number, sheet: string, dirs: number[][]][]
}

export type PackedModels = Record<string, PackedModel>

/** Which directions are mirrored by the last three: 5, 6 and 7. */
const mirrored = [3, 2, 1]
const SIDES = 8

const flip = (frame: Frame): Frame => ({ ...frame, dx: -frame.dx - frame.w, flip: true })

const isMirrored = (dirs: Frame[][]): boolean =>
  dirs.length === SIDES &&
  JSON.stringify(mirrored.map(dir => dirs[dir]?.map(flip))) === JSON.stringify(dirs.slice(-mirrored.length))

/** The frames of each sheet, in the order in which they are told. */
function sheetsOf(frames: readonly Frame[], actions: PackedModel['actions']): Frame[][] {
  const sheets = new Map<string, Set<number>>()
  for (const [, sheet, dirs] of actions)
    sheets.set(sheet, new Set([...(sheets.get(sheet) ?? []), ...dirs.flat()]))
  return [...sheets.values()].map(own => frames.filter((_, i) => own.has(i)))
}

/** Without their places, if these can be reckoned. */
function withoutPlaces(frames: Frame[], actions: PackedModel['actions']): Partial<Frame>[] {
  const isUsual = sheetsOf(frames, actions).every(own =>
    [...shelves(own).places].every(([frame, { x, y }]) => frame.x === x && frame.y === y),
  )
  return isUsual ? frames.map(({ x, y, ...frame }) => frame) : frames
}

export function packModel({ actions, ...model }: ModelFrames): PackedModel {
  const places = new Map<string, number>()
  const frames: Frame[] = []
  const placeOf = (frame: Frame): number => {
    const key = JSON.stringify(frame)
    const place = places.get(key) ?? frames.push(frame) - 1
    places.set(key, place)
    return place
  }
  const packed = Object.entries(actions).map(([action, { sheet, dirs }]): PackedModel['actions'][number] => {
    const told = isMirrored(dirs) ? dirs.slice(0, -mirrored.length) : dirs
    return [Number(action), sheet, told.map(list => list.map(placeOf))]
  })
  const columns = toColumns(withoutPlaces(frames, packed))
  return { ...model, frames: { count: frames.length, columns }, actions: packed }
}

export function unpackModel({ frames, actions, ...model }: PackedModel): ModelFrames {
  const list = toRows(frames.columns, frames.count) as Frame[]
  if (!frames.columns.x)
    for (const own of sheetsOf(list, actions))
      for (const [frame, place] of shelves(own).places) Object.assign(frame, place)
  const unpacked: Record<number, ActionFrames> = {}
  for (const [action, sheet, told] of actions) {
    const dirs = told.map(places => places.flatMap(place => list[place] ?? []))
    if (dirs.length === SIDES - mirrored.length)
      dirs.push(...mirrored.map(dir => (dirs[dir] ?? []).map(flip)))
    unpacked[action] = { sheet, dirs }
  }
  return { ...model, actions: unpacked }
}

/** What `BinManager` reads: the models of a layer. */
export const packModels = (models: readonly ModelFrames[]): Uint8Array =>
  new TextEncoder().encode(JSON.stringify(Object.fromEntries(models.map(m => [m.id, packModel(m)]))))
