// Space for name plates. Where several figures stand together, their plates would overlap, and cover the figures. So
// each line reserves its space in turn, and lines without space fade out: names come first, then the less important
// lines. Figures reserve space too: no guild or title covers a figure, and only names of townspeople may cover the
// player. The plates of the selected figure and of the player himself come before all that, and may cover anybody.
import type { Node } from '../../engine/Node'

/** The kinds of lines, the most important ones first. */
export enum LineKind {
  name,
  /** The mark of a task, above a townsperson. */
  mark,
  /** The life bar. */
  hp,
  /** A player's guild, or the title of a townsperson. */
  guild,
  /** The life as a number. */
  number,
  /** The titles and the badge of a player. */
  title,
}

/** The order of the plates: those below 0 reserve all their lines first, the others take turns line by line. */
export enum Rank {
  /** The selected figure. */
  chosen = -2,
  /** The player's own. */
  own,
  townspeople,
  players,
  /** Monsters, and things to collect. */
  foes,
  /** Items on the ground. */
  finds,
  /** Companions and the dead. */
  others,
}

/** Something that is drawn in a line. Its size is calculated from its content, so that nothing has to be measured. */
interface Drawn {
  readonly node: Node | null
  readonly width: number
  readonly height: number
}

export interface Plate {
  readonly node: Node
  readonly lines: readonly PlateLine[]
  readonly rank: Rank
}

/** A figure on the map, as far as its plate needs it. */
interface Figure {
  readonly node: Node
  readonly mHead: Plate | null
  getModelHeight(): number
}
/** The part of a figure that must stay visible, relative to its height. Wings and sleeves may be covered. */
const BODY = { width: 0.4, height: 0.8 }

/** A line of a plate. */
export class PlateLine {
  /**
   * Whether the line is visible. Visible lines come before hidden ones, so that names don't flicker while people walk.
   */
  isVisible = true
  /** The order in which lines reserve their space: the lowest number first. */
  turn = 0

  constructor(
    readonly plate: Plate,
    readonly kind: LineKind,
    readonly drawn: Drawn,
  ) {}
}

/** The space is divided into cells of this size, in pixels. */
const [CELL_WIDTH, CELL_HEIGHT] = [8, 6]
/** The least distance between two lines, without which neighbouring numbers would look like one. */
const GAP = 12
/** The number of cells, more than fit on any screen. */
const [COLUMNS, ROWS] = [300, 300]
const reserved = new Uint8Array(COLUMNS * ROWS)

const cellOf = (position: number, size: number, count: number): number =>
  Math.min(count, Math.max(0, Math.round(position / size + count / 2)))

/** Reserves a box around a point if it is free, or in any case with `anyway`. Outside of the screen all is free. */
function reserve(x: number, y: number, width: number, height: number, { anyway = false } = {}): boolean {
  const left = cellOf(x - width / 2, CELL_WIDTH, COLUMNS)
  const right = cellOf(x + width / 2, CELL_WIDTH, COLUMNS)
  const low = cellOf(y - height / 2, CELL_HEIGHT, ROWS)
  const high = cellOf(y + height / 2, CELL_HEIGHT, ROWS)
  for (let row = low; row < high && !anyway; row++)
    for (let column = left; column < right; column++) if (reserved[row * COLUMNS + column]) return false
  for (let row = low; row < high; row++) reserved.fill(1, row * COLUMNS + left, row * COLUMNS + right)
  return true
}

/** The opacity (0 to 255) that a line gains or loses each time: after two times it is fully visible or hidden. */
const FADE = 128

/**
 * The turn of a line. Plates below rank 0 come one after the other with all their lines; of the others the kind of line
 * counts first, then the rank, then whether the line is visible.
 */
function turnOf({ plate: { rank }, kind, isVisible }: PlateLine): number {
  return rank < 0 ? rank * 100 + kind : kind * 100 + rank * 10 + (isVisible ? 0 : 5)
}

/** The player's figure reserves its space after the names of townspeople, all other figures after the life bars. */
const [PLAYER_TURN, FIGURES_TURN] = [LineKind.name * 100 + Rank.players * 10, LineKind.guild * 100]
/**
 * From this number of other players on, plates leave out the life as a number, and all titles but the first. Companions
 * and the dead show nothing.
 */
const CROWD = 8
function isHiddenInCrowd(line: PlateLine): boolean {
  const { plate, kind } = line
  if (plate.rank === Rank.others) return true
  if (plate.rank < Rank.players || kind < LineKind.number) return false
  return line !== plate.lines.find(other => other.kind === LineKind.title && other.drawn.node?.active)
}

const waiting: PlateLine[] = []
const figures: Figure[] = []
/** The plates whose name has found no space. */
const nameless = new Set<Plate>()

/** Arranges all plates, a few times per second. The space is centred on the player. */
export function makeRoom(crowd: Iterable<Figure>, player: Figure): void {
  const middle = player.node
  const reserveFor = (figure: Figure) => {
    const height = figure.getModelHeight()
    const [x, y] = [figure.node.x - middle.x, figure.node.y - middle.y + height / 2]
    reserve(x, y, height * BODY.width, height * BODY.height, { anyway: true })
  }
  for (const figure of crowd) {
    const { mHead } = figure
    if (!mHead?.node.running) continue
    if (mHead.rank <= Rank.foes) figures.push(figure)
    for (const line of mHead.lines) {
      if (!line.drawn.node?.active || !line.drawn.width) continue
      line.turn = turnOf(line)
      waiting.push(line)
    }
  }
  waiting.sort((a, b) => a.turn - b.turn)
  reserved.fill(0)
  const isCrowd = figures.filter(({ mHead }) => mHead?.rank === Rank.players).length >= CROWD
  let turn = Number.NEGATIVE_INFINITY
  for (const line of waiting) {
    const { plate, kind, drawn } = line
    if (turn < PLAYER_TURN && line.turn >= PLAYER_TURN) reserveFor(player)
    if (turn < FIGURES_TURN && line.turn >= FIGURES_TURN) figures.forEach(reserveFor)
    turn = line.turn
    let [x, y] = [-middle.x, -middle.y]
    for (let node = drawn.node; node; node = node === plate.node ? null : node.parent) {
      x += node.x
      y += node.y
    }
    // without the name, only the mark of a task and the life bar have a meaning
    const hasNoName = kind > LineKind.hp && nameless.has(plate)
    line.isVisible =
      !hasNoName && !(isCrowd && isHiddenInCrowd(line)) && reserve(x, y, drawn.width + GAP, drawn.height)
    if (!line.isVisible && kind === LineKind.name) nameless.add(plate)
    if (drawn.node) drawn.node.opacity += line.isVisible ? FADE : -FADE
  }
  waiting.length = figures.length = 0
  nameless.clear()
}
