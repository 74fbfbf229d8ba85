import './lands.css'
import type { Message } from '../../../protocol/codec'
import { Row } from '../../engine/page/View'
import { familyManager } from '../../needs/familyManager'

/** One of the four lands, with the guild that holds it. */
export class LandRow extends Row<Message<'Land'>> {
  readonly txt_name = this.label('txt_name')
  readonly txt_owner = this.label('txt_owner')

  show({ name, ownerName }: Message<'Land'>): void {
    this.txt_name.text = name
    this.txt_owner.text = ownerName || '无主之地'
    this.mark('held', ownerName !== '')
    this.mark('own', ownerName !== '' && ownerName === familyManager.familyName())
  }
}
