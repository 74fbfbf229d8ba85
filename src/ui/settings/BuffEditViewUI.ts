import type { BuffRow } from '../../combat/tables'
import { DataManager } from '../../config/DataManager'
import { BUFFTAG } from '../../config/enums'
import { ArrayUtils } from '../../core/ArrayUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyUtils } from '../../core/MyUtils'
import { buffManager } from '../../needs/buffManager'
import { MsgManager } from '../notices/MsgManager'
import { UIBase } from '../panels/UIBase'
import { ListComp } from '../widgets/ListComp'
import SkillEditItem from './SkillEditItemUI'

declare module '../../combat/tables' {
  interface BuffRow {
    /** The duration of a preview, in ms. */
    dot?: number
  }
}

/** Positions in `pars` that are switches. */
const SWITCH_TAGS = [
  BUFFTAG.MOVE,
  BUFFTAG.ATTACK,
  BUFFTAG.FLY,
  BUFFTAG.YINCANG,
  BUFFTAG.YINCHANG,
  BUFFTAG.FREEZE,
  BUFFTAG.SKILL,
]

/** Converts a colour as people write it ("ff0000" or "0xFF0000") to the decimal text in the tables. */
function colorNumber(text: string): string {
  if (!text) return '0'
  const color = Number(/^0x/i.test(text) ? text : `0x${text}`)
  return Number.isNaN(color) ? '' : String(color)
}

const colorText = (color: string | number = 0): string => `0x${Number(color).toString(16).toUpperCase()}`

/** A developers' page to edit buffs: what they forbid, how they look, with a preview on the target. */
export default class BuffEditView extends UIBase {
  readonly skillList = this.part('skillList', ListComp<BuffRow>)
  readonly txtFilter = this.edit('txtFilter')
  readonly txtSelf = this.edit('txtSelf')
  readonly txtHeadEffect = this.edit('txtHeadEffect')
  readonly txtColor = this.edit('txtColor')
  readonly txtOut = this.label('txtOut')
  readonly checkboxs = SWITCH_TAGS.map(tag => this.toggle(`tag${tag}`))
  readonly buttons = ['filter', 'save', 'add', 'remove'].map(name =>
    this.button(name, () => this.onClickbtn(name)),
  )
  /** The selected row. */
  currData: BuffRow | null = null

  override onLoad(): void {
    super.onLoad()
    this.skillList.renderCallback = (item, _index, row) => item.getComponent(SkillEditItem)?.initId(row)
    this.skillList.selectedCallBack = (_item, _index, _before, row) => this.refreshRight(row)
    this.txtFilter.onEnter(() => this.refreshSkillView())
    this.refreshSkillView()
  }

  /** Lists the buffs whose id contains the filter's text. */
  refreshSkillView(): void {
    const filter = this.txtFilter.text.toLowerCase()
    const rows = DataManager.getDatas('BuffCfg') ?? []
    this.skillList.setData(rows.filter(({ id }) => String(id).toLowerCase().includes(filter)))
    this.skillList.select(0)
  }

  /** Shows the selected row on the right of the list. */
  refreshRight(row: BuffRow | undefined): void {
    this.currData = row ?? null
    const pars = row?.pars ?? []
    for (const [i, tag] of SWITCH_TAGS.entries()) {
      const box = this.checkboxs[i]
      if (box) box.isChecked = Number(pars[tag]) === 1
    }
    this.txtSelf.text = pars[BUFFTAG.EFFECT] ?? ''
    this.txtHeadEffect.text = pars[BUFFTAG.HEAD_EFFECT] ?? ''
    this.txtColor.text = pars.length ? colorText(pars[BUFFTAG.COLOR]) : ''
    this.txtOut.text = pars.join(',')
  }

  /** Handles the buttons by their names. */
  onClickbtn(action: string): void {
    if (action === 'filter') this.refreshSkillView()
    else if (action === 'save') {
      this.#save()
      MyUtils.Copy(this.txtOut.text)
      MsgManager.showDone('参数复制成功')
    } else if (action === 'add') {
      this.#save()
      this.#preview(1)
    } else this.#preview(0)
  }

  /** Writes the settings on the page to the table's row. */
  #save(): void {
    const pars: string[] = Array.from({ length: BUFFTAG.MAX }, () => '')
    for (const [i, tag] of SWITCH_TAGS.entries()) if (this.checkboxs[i]?.isChecked) pars[tag] = '1'
    pars[BUFFTAG.EFFECT] = this.txtSelf.text
    pars[BUFFTAG.HEAD_EFFECT] = this.txtHeadEffect.text
    pars[BUFFTAG.COLOR] = colorNumber(this.txtColor.text)
    this.txtOut.text = pars.join(',')
    if (this.currData) this.currData.pars = ArrayUtils.stringArr2Number(pars)
  }

  /** Adds (1) or removes (0) the buff as if the server had sent it. Other players don't see it. */
  #preview(count: 0 | 1): void {
    const row = this.currData
    if (!row) return
    const lastTime = String(row.dot ?? 0)
    buffManager.updateBuff({
      id: GameAPI.me.targetId || GameAPI.selfId,
      buffers: [{ id: row.id, buffid: row.id, lastTime, count, counter: 1, lock: 0 }],
    })
  }
}
