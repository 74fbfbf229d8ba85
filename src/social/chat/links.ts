// Links in chat lines: a place or an item, as JSON between tags. Other clients write these texts, so each link is
// checked and only the expected fields are used.

/** Where a line is written: in the chat window, or in the chat on the main screen, which only browsers have. */
export type Writer = 'mobilechat' | 'lualocal'
export interface Place {
  /** The id of the map. */
  id: string
  x: number
  y: number
}
interface LinkedItem {
  /** The id in the item tables. */
  id: string
  /** The id of this particular piece. */
  realId: string
}

/** A place in a line. */
export const GOTO = /<goto>(.*)<\/goto>/
/** An item in a line. */
export const ITEM = /<item>(.*)<\/item>/

export const writePlace = ({ id, x, y }: Place, name: string, tag: Writer): string =>
  `我在<goto>${JSON.stringify({ type: 'pos', pos: [String(x), String(y)], name, id, tag })}</goto>`
export const writeThing = ({ id, realId }: LinkedItem, tag: Writer): string =>
  `<item>${JSON.stringify({ type: 'item', id, realId, tag })}</item>`

/** The fields of an object; none if the text isn't an object. */
function read(json = ''): Record<string, unknown> {
  try {
    return Object(JSON.parse(json))
  } catch {
    return {}
  }
}

/** Reads a link to a place; null if it is invalid. The caller has to check that the map exists. */
export function readPlace(json: string | undefined): (Place & { tag: Writer }) | null {
  const { type, pos, id, tag } = read(json)
  const [x = -1, y = -1] = Array.isArray(pos) ? pos.map(Number) : []
  const isCell = [x, y].every(coordinate => Number.isInteger(coordinate) && coordinate >= 0)
  return type === 'pos' && isCell && typeof id === 'string' ? { id, x, y, tag: writerOf(tag) } : null
}
/** Reads a link to an item; null if it is invalid. The caller has to check that the item exists. */
export function readThing(json: string | undefined): (LinkedItem & { tag: Writer }) | null {
  const { type, id, realId, tag } = read(json)
  return type === 'item' && (typeof id === 'string' || typeof id === 'number')
    ? { id: String(id), realId: String(realId ?? ''), tag: writerOf(tag) }
    : null
}
const writerOf = (tag: unknown): Writer => (tag === 'lualocal' ? tag : 'mobilechat')
