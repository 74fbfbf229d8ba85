import type { EyePlayer, Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { EventProxy } from '../../core/EventProxy'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import { UIPanel } from '../../ui/panels/UIPanel'

type Member = Message<'FamilyMemberBuilder'>

class MemberRow extends Row<Member & { office: number }> {
  readonly txtName = this.label('txtName')
  readonly txtLevel = this.label('txtLevel')
  readonly txtState = this.label('txtState')
  readonly btnChoose = this.button('btnChoose', () => {
    if (this.data) NetAPI.sendMsg(ProtoId.C_109, { office: this.data.office, id: this.data.id })
  })

  show({ name, lv, status }: Member): void {
    this.txtName.text = GameUtils.getRealName(name)
    this.txtLevel.text = `${lv}级`
    this.txtState.text = status ? '离线' : '在线'
  }
}

/** The window in which the lord of the city gives an office to a member of his guild. */
export default class GongShaAppointPanel extends UIPanel {
  readonly txtTitle = this.label('txtTitle')
  readonly members = this.list('list', MemberRow)
  /** The ids of the members who already have an office. */
  #taken: ReadonlySet<string> = new Set()
  #office = 1

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(ProtoId.S_109, result => result === 0 && this.closeSelf())
  }

  /** Opens with the present officers and the number of the free office. */
  override refresh({ players = [], pos = 1 }: { players?: EyePlayer[]; pos?: number } = {}): void {
    // the template becomes the name of the office
    this.txtTitle.text = `任命${GameUtils.parseText('gongshaTitle{p{0}}', [String(pos)])}`
    this.#taken = new Set(players.map(({ id }) => id))
    this.#office = pos
    super.refresh()
  }
  override draw(): void {
    const office = this.#office
    this.request(ProtoId.C_657, null, reply => {
      this.members.data = reply.list
        .filter(({ id }) => !this.#taken.has(id))
        .sort((a, b) => a.status - b.status || b.lv - a.lv)
        .map(member => ({ ...member, office }))
    })
  }
}
