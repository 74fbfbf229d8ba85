import { getGameBaguaEquipSuit } from '../../forging/suits/queries'
import { ItemIndex } from '../../items/things/ItemConst'
import { type Reached, standingOf } from './halfSetLevel'
import { halfSetText, type SetBonus, type SuitRow } from './halfSetText'
import { SetPanel } from './SetPanel'
import { tierOf } from './SetSlot'

const TRIGRAMS = ['乾', '兑', '离', '震', '坤', '艮', '坎', '巽']
/** The number of pieces for the full bonus, and for half of it. */
const ALL = 8
const HALF = 4
/** The `suitType` of the trigrams' rows. It is 10 as for the ten stars (天罡), though there are only eight trigrams. */
const SUIT_TYPE = 10
/** Separates the names of the pieces. */
const GAP = ' '.repeat(5)

/** The window of the eight trigrams (八卦), a set of eight pieces. */
export default class BaGuaView extends SetPanel {
  protected readonly container = ItemIndex.baguaEquip
  protected readonly names = TRIGRAMS
  protected readonly slots = this.slotsAt(ALL, slot => `node_zb/node_zb_${slot + 1}`)

  readonly txtCur = this.rich('txtCur')
  readonly txtNext = this.rich('txtNext')
  readonly wjh_img = this.child('wjh_img')
  suits: SuitRow[] = []

  override draw(): void {
    this.suits = getGameBaguaEquipSuit(SUIT_TYPE)
    super.draw()
  }

  protected override showSet(): void {
    const levels = this.worn.filter(item => item !== undefined).map(tierOf)
    const standing = standingOf(levels, { half: HALF, all: ALL }, level => level in this.suits)
    const now = this.suits[standing.now]
    const next = this.suits[standing.next]
    this.wjh_img.active = !standing.now
    this.txtCur.text = now ? this.#text(now, standing.nowEntry, { isActive: true }) : ''
    this.txtNext.text = next ? this.#text(next, standing.nextEntry) : this.txtCur.text
  }

  #text(row: SuitRow, reached: Reached | undefined, { isActive = false } = {}): string {
    // without a text of its own, the second bonus ends in an empty line
    const { suitcount1: half = HALF, suitcount2: all = ALL, desc1 = '', desc2 = '<br/>' } = row
    // the first bonus counts no more pieces than it needs
    const shown = Math.min(reached?.count ?? 0, half)
    const bonuses: SetBonus[] = [
      { name: '八卦4件套装', needs: half, shown, magic: row.magic, magicPars: row.magicPars, desc: desc1 },
      { name: '八卦8件套装', needs: all, magic: row.eightMagic, magicPars: row.eightMagicPars, desc: desc2 },
    ]
    return halfSetText(row, this.worn, reached, isActive, bonuses, GAP)
  }
}
