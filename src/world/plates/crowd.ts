// Where several stand together their plates would lie over each other. So each line takes its room in turn, and those
// that find none fade: one reads the names first, then whatever there is still room for.
import type { Node } from '../../engine/Node'

/** What a line tells, the most telling first. */
export enum Telling {
  name,
  mark,
  hp,
  guild,
  number,
  title,
}

/** The size follows from what is written, so that nobody has to measure what is drawn. */
interface Drawn {
  readonly node: Node | null
  readonly width: number
  readonly height: number
}

export interface Plate {
  readonly node: Node
  readonly lines: readonly PlateLine[]
  /** Whose lines come first: below 0 before all others, else line by line, up to 9. */
  readonly rank: number
}

export class PlateLine {
  /** What was read stays so before others come up: names don't flicker while people walk. */
  isRead = true
  /** The smallest takes its room first. */
  turn = 0

  constructor(
    readonly plate: Plate,
    readonly telling: Telling,
    readonly drawn: Drawn,
  ) {}
}

const [CELL_WIDTH, CELL_HEIGHT] = [8, 6]
/** More than anybody sees at once. */
const [COLUMNS, ROWS] = [300, 300]
const taken = new Uint8Array(COLUMNS * ROWS)

const cellOf = (at: number, size: number, count: number): number =>
  Math.min(count, Math.max(0, Math.round(at / size + count / 2)))

/** Takes the room of a box round a point if all of it is free. What is out of sight is in nobody's way. */
function reserve(x: number, y: number, width: number, height: number): boolean {
  const left = cellOf(x - width / 2, CELL_WIDTH, COLUMNS)
  const right = cellOf(x + width / 2, CELL_WIDTH, COLUMNS)
  const low = cellOf(y - height / 2, CELL_HEIGHT, ROWS)
  const high = cellOf(y + height / 2, CELL_HEIGHT, ROWS)
  for (let row = low; row < high; row++)
    for (let column = left; column < right; column++) if (taken[row * COLUMNS + column]) return false
  for (let row = low; row < high; row++) taken.fill(1, row * COLUMNS + left, row * COLUMNS + right)
  return true
}

/** Of 255: after two looks a line is there, or gone. */
const FADE = 128

function turnOf({ plate: { rank }, telling, isRead }: PlateLine): number {
  return rank < 0 ? rank * 100 + telling : telling * 100 + rank * 10 + (isRead ? 0 : 5)
}

const waiting: PlateLine[] = []
const nameless = new Set<Plate>()

/** Lets the plates of a crowd find their room, some times a second. `middle` is where the player looks. */
export function makeRoom(
  crowd: Iterable<{ readonly mHead: Plate | null }>,
  middle: { readonly x: number; readonly y: number },
): void {
  for (const { mHead } of crowd) {
    if (!mHead?.node.running) continue
    for (const line of mHead.lines) {
      if (!line.drawn.node?.active || !line.drawn.width) continue
      line.turn = turnOf(line)
      waiting.push(line)
    }
  }
  waiting.sort((a, b) => a.turn - b.turn)
  taken.fill(0)
  for (const line of waiting) {
    const { plate, telling, drawn } = line
    let [x, y] = [-middle.x, -middle.y]
    for (let node = drawn.node; node; node = node === plate.node ? null : node.parent) {
      x += node.x
      y += node.y
    }
    // nobody knows whose guild it is when the name is gone
    const isAlone = telling > Telling.hp && nameless.has(plate)
    line.isRead = !isAlone && reserve(x, y, drawn.width, drawn.height)
    if (!line.isRead && telling === Telling.name) nameless.add(plate)
    if (drawn.node) drawn.node.opacity += line.isRead ? FADE : -FADE
  }
  waiting.length = 0
  nameless.clear()
}
