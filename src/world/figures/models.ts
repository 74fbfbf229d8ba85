// The compact format in which models travel to the client. Actions share their pictures, and the directions to the left
// mirror those to the right, so each picture is listed once. Its place on the sheet mostly follows from the sizes.
import { type Columns, toColumns, toRows } from '../../config/columns'
import { arrangeInRows } from '../../engine/arrangeInRows'
import type { ActionFrames, Frame, ModelFrames } from '../../engine/frames'

interface PackedModel extends Omit<ModelFrames, 'actions'> {
  frames: { count: number; columns: Columns }
  /** For each action its number, its sheet, and per direction the indices of its frames in `frames`. */
  actions: [action: number, sheet: string, dirs: number[][]][]
}

export type PackedModels = Record<string, PackedModel>

/** The directions (`DIR`) that 5, 6 and 7 mirror. */
const mirrored = [3, 2, 1]
/** The number of directions of a figure. Effects have only one. */
const SIDES = 8

const flip = (frame: Frame): Frame => ({ ...frame, dx: -frame.dx - frame.w, flip: true })

const isMirrored = (dirs: Frame[][]): boolean =>
  dirs.length === SIDES &&
  JSON.stringify(mirrored.map(dir => dirs[dir]?.map(flip))) === JSON.stringify(dirs.slice(-mirrored.length))

/** The frames of each sheet, in the order of the list. */
function sheetsOf(frames: readonly Frame[], actions: PackedModel['actions']): Frame[][] {
  const sheets = new Map<string, Set<number>>()
  for (const [, sheet, dirs] of actions)
    sheets.set(sheet, new Set([...(sheets.get(sheet) ?? []), ...dirs.flat()]))
  return [...sheets.values()].map(indices => frames.filter((_, i) => indices.has(i)))
}

/** Whether all frames of a sheet are where `arrangeInRows` would put them. */
const isUsual = (sheet: Frame[]): boolean =>
  [...arrangeInRows(sheet).places].every(([frame, { x, y }]) => frame.x === x && frame.y === y)

/** Removes the places of frames on their sheets, where the client can calculate them. */
function withoutPlaces(frames: Frame[], actions: PackedModel['actions']): Partial<Frame>[] {
  const unusual = new Set(sheetsOf(frames, actions).flatMap(sheet => (isUsual(sheet) ? [] : sheet)))
  return frames.map(frame => {
    const { x, y, ...others } = frame
    return unusual.has(frame) ? frame : others
  })
}

/** Packs a model for the client. */
export function packModel({ actions, ...model }: ModelFrames): PackedModel {
  /** The index in `frames` of each frame, which is written as text to find equal ones. */
  const indices = new Map<string, number>()
  const frames: Frame[] = []
  const indexOf = (frame: Frame): number => {
    const key = JSON.stringify(frame)
    const index = indices.get(key) ?? frames.push(frame) - 1
    indices.set(key, index)
    return index
  }
  const packed = Object.entries(actions).map(([action, { sheet, dirs }]): PackedModel['actions'][number] => {
    const listed = isMirrored(dirs) ? dirs.slice(0, -mirrored.length) : dirs
    return [Number(action), sheet, listed.map(list => list.map(indexOf))]
  })
  const columns = toColumns(withoutPlaces(frames, packed))
  return { ...model, frames: { count: frames.length, columns }, actions: packed }
}

/** Restores a model from its packed form. */
export function unpackModel({ frames, actions, ...model }: PackedModel): ModelFrames {
  const list = toRows(frames.columns, frames.count) as Frame[]
  for (const sheet of sheetsOf(list, actions))
    for (const [frame, place] of arrangeInRows(sheet).places) if (!('x' in frame)) Object.assign(frame, place)
  const unpacked: Record<number, ActionFrames> = {}
  for (const [action, sheet, listed] of actions) {
    const dirs = listed.map(indices => indices.flatMap(index => list[index] ?? []))
    if (dirs.length === SIDES - mirrored.length)
      dirs.push(...mirrored.map(dir => (dirs[dir] ?? []).map(flip)))
    unpacked[action] = { sheet, dirs }
  }
  return { ...model, actions: unpacked }
}

/** The file of a layer's models, which `BinManager` reads. */
export const packModels = (models: readonly ModelFrames[]): Uint8Array =>
  new TextEncoder().encode(JSON.stringify(Object.fromEntries(models.map(m => [m.id, packModel(m)]))))
