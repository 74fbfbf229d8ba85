import { rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import { UIBase } from '../panels/UIBase'
import type { QuickCode } from '../tables'

class KeyRow extends Row<QuickCode> {
  readonly key = this.label('key')
  readonly desc = this.label('desc')
  show({ key, desc }: QuickCode): void {
    this.key.text = key
    this.desc.text = desc
  }
}

/** A list of the keyboard's keys and their functions. */
export default class QuickCodeView extends UIBase {
  readonly codes = this.list('codes', KeyRow)

  override onLoad(): void {
    super.onLoad()
    this.codes.data = rows('QuickCodeCfg')
  }
}
