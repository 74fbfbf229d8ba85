import { mark } from '../../engine/page/PageSkin'
import { getGameBaguaEquipSuit } from '../../forging/suits/queries'
import { ItemIndex } from '../../items/things/ItemConst'
import { type Reached, standingOf } from './halfSetLevel'
import { halfSetText, type SuitRow } from './halfSetText'
import { SetPanel } from './SetPanel'
import { tierOf } from './SetSlot'

const STARS = ['天魁', '天罡', '天机', '天闲', '天勇', '天雄', '天猛', '天威', '天英', '天贵']
/** The number of pieces for the full bonus, and for half of it. */
const ALL = 10
const HALF = 5

/** The window of the ten stars (天罡), a set with a bonus for five pieces and one for ten. */
export default class TianGangPanel extends SetPanel {
  protected readonly container = ItemIndex.tiangangEquip
  protected readonly names = STARS
  protected readonly slots = this.slotsAt(STARS.length, slot => `node_zb/node_zb_${slot + 1}`)

  readonly lines = STARS.slice(1).map((_, slot) => this.child(`node_zb/line${slot + 1}`))
  readonly txtCur = this.rich('txtCur')
  readonly txtNext = this.rich('txtNext')
  readonly wjh_img = this.child('wjh_img')
  /** The bonuses for ten and for five pieces, by their level. */
  baguaData: SuitRow[] = []
  baguaData5: SuitRow[] = []

  override draw(): void {
    this.baguaData = getGameBaguaEquipSuit(ALL)
    this.baguaData5 = getGameBaguaEquipSuit(HALF)
    super.draw()
  }

  protected override showSet(): void {
    for (const [slot, line] of this.lines.entries())
      mark(line, 'lit', !!this.worn[slot] && !!this.worn[slot + 1])
    const levels = this.worn.filter(item => item !== undefined).map(tierOf)
    const standing = standingOf(levels, { half: HALF, all: ALL }, level => level in this.baguaData)
    const now = this.baguaData[standing.now]
    const next = this.baguaData[standing.next]
    this.wjh_img.active = !standing.now
    this.txtCur.text = now ? this.#text(now, standing.nowEntry, { isActive: true }) : ''
    // at the highest level the text of the current bonus is repeated
    this.txtNext.text = next ? this.#text(next, standing.nextEntry) : this.txtCur.text
  }

  #text(row: SuitRow, reached: Reached | undefined, { isActive = false } = {}): string {
    const half = this.baguaData5[Number(row.equipLevel)]
    return halfSetText(row, this.worn, reached, isActive, [
      {
        name: row.name.replace('10', '5'),
        needs: HALF,
        magic: half?.magic,
        magicPars: half?.magicPars,
        desc: row.desc1 ?? '',
      },
      { name: row.name, needs: ALL, magic: row.magic, magicPars: row.magicPars, desc: row.desc2 ?? '' },
    ])
  }
}
