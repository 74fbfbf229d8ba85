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
    /** How long a preview lasts, in ms. */
    dot?: number
  }
}

/** The slots that are on or off. */
const tag_index = [
  BUFFTAG.MOVE,
  BUFFTAG.ATTACK,
  BUFFTAG.FLY,
  BUFFTAG.YINCANG,
  BUFFTAG.YINCHANG,
  BUFFTAG.FREEZE,
  BUFFTAG.SKILL,
]

/** A colour as people write it, "ff0000" or "0xFF0000", as the number that the tables hold. */
function colorNumber(text: string): string {
  if (!text) return '0'
  const color = Number(/^0x/i.test(text) ? text : `0x${text}`)
  return Number.isNaN(color) ? '' : String(color)
}

const colorText = (color: string | number = 0): string => `0x${Number(color).toString(16).toUpperCase()}`

/** What a state forbids and how it shows, to be tried out on the target. */
export default class BuffEditView extends UIBase {
  readonly skillList = this.part('skillList', ListComp<BuffRow>)
  readonly txtFilter = this.edit('txtFilter')
  readonly txtSelf = this.edit('txtSelf')
  readonly txtHeadEffect = this.edit('txtHeadEffect')
  readonly txtColor = this.edit('txtColor')
  readonly txtOut = this.label('txtOut')
  readonly checkboxs = tag_index.map(tag => this.toggle(`tag${tag}`))
  readonly buttons = ['filter', 'save', 'add', 'remove'].map(name =>
    this.button(name, () => this.onClickbtn(name)),
  )
  currData: BuffRow | null = null

  override onLoad(): void {
    super.onLoad()
    this.skillList.renderCallback = (item, _index, row) => item.getComponent(SkillEditItem)?.initId(row)
    this.skillList.selectedCallBack = (_item, _index, _before, row) => this.refreshRight(row)
    this.txtFilter.onEnter(() => this.refreshSkillView())
    this.refreshSkillView()
  }

  refreshSkillView(): void {
    const wanted = this.txtFilter.text.toLowerCase()
    const rows = DataManager.getDatas('BuffCfg') ?? []
    this.skillList.setData(rows.filter(({ id }) => String(id).toLowerCase().includes(wanted)))
    this.skillList.select(0)
  }

  refreshRight(row: BuffRow | undefined): void {
    this.currData = row ?? null
    const pars = row?.pars ?? []
    for (const [i, tag] of tag_index.entries()) {
      const box = this.checkboxs[i]
      if (box) box.isChecked = Number(pars[tag]) === 1
    }
    this.txtSelf.text = pars[BUFFTAG.EFFECT] ?? ''
    this.txtHeadEffect.text = pars[BUFFTAG.HEAD_EFFECT] ?? ''
    this.txtColor.text = pars.length ? colorText(pars[BUFFTAG.COLOR]) : ''
    this.txtOut.text = pars.join(',')
  }

  onClickbtn(action: string): void {
    if (action === 'filter') this.refreshSkillView()
    else if (action === 'save') this.#save(true)
    else {
      if (action === 'add') this.#save(false)
      this.#preview(action === 'add' ? 1 : 0)
    }
  }

  #save(copies: boolean): void {
    const pars: string[] = Array.from({ length: BUFFTAG.MAX }, () => '')
    for (const [i, tag] of tag_index.entries()) if (this.checkboxs[i]?.isChecked) pars[tag] = '1'
    pars[BUFFTAG.EFFECT] = this.txtSelf.text
    pars[BUFFTAG.HEAD_EFFECT] = this.txtHeadEffect.text
    pars[BUFFTAG.COLOR] = colorNumber(this.txtColor.text)
    this.txtOut.text = pars.join(',')
    if (this.currData) this.currData.pars = ArrayUtils.stringArr2Number(pars)
    if (!copies) return
    MyUtils.Copy(this.txtOut.text)
    MsgManager.showDone('参数复制成功')
  }

  /** As if the server had told it; nobody else sees it. */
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
