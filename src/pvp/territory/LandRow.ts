import './lands.css'
import type { Message } from '../../../protocol/codec'
import { Row } from '../../engine/page/View'
import { familyManager } from '../../needs/familyManager'

/** One of the lands, and the guild that holds it. */
export class LandRow extends Row<Message<'Str3Msg'>> {
  readonly txt_name = this.label('txt_name')
  readonly txt_owner = this.label('txt_owner')

  show({ strValue2: name, strValue3: guild }: Message<'Str3Msg'>): void {
    this.txt_name.text = name
    this.txt_owner.text = guild || '无主之地'
    this.mark('held', guild !== '')
    this.mark('own', guild !== '' && guild === familyManager.familyName())
  }
}
