import '../../cultivation/growth/looks.css'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import type { Row as TableRow } from '../../config/tables'
import { CmdUtils } from '../../core/CmdUtils'
import { DateUtils } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { TimeManager } from '../../core/TimeManager'
import GrowthBox from '../../cultivation/growth/GrowthBox'
import { LookRow } from '../../cultivation/growth/LookRow'
import LookStage from '../../cultivation/growth/LookStage'
import { SkillLine } from '../../cultivation/growth/SkillLine'
import { MembershipType } from '../../shop/vip/rights'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import { mayOpen, SPONSORS } from '../../ui/panels/windows'
import { isDue, timeLeft } from './pets'

/** Pets that stay longer than this many ms (about 12 days) have no countdown. */
const LONG = 1_000_000_000
/** The link to the window of the diamond privilege, which includes a pet. */
const OFFER = ['open', PANEL_ID.GuideBazhuTeQuanPanel]
/** Whether the diamond privilege includes the pet. */
const isGift = ({ needItem }: TableRow<'FashionPetCfg'>): boolean => {
  const item = needItem?.[0]?.[0]
  return rows('VipCfg').some(
    ({ type, showitems: gifts }) =>
      // gifts are texts with the id of the item and its number, such as "260101,1"
      type === MembershipType.DIAMOND && gifts?.some(gift => gift.startsWith(`${item},`)),
  )
}

/** The page of the pets (跟宠), one of which follows the player. */
export default class ClothespressPetPanel extends UIBase {
  readonly listSkin = this.list('listSkin', LookRow)
  readonly stage = this.part('stage', LookStage)
  readonly box = this.part('box', GrowthBox)
  readonly btnFight = this.button('btnFight', () => this.#send(ProtoId.C_759))
  readonly txtWay = this.label('txtWay')
  readonly skills = this.list('skills', SkillLine)
  readonly txtGift = this.rich('txtGift', parameter => CmdUtils.doCmd(JSON.parse(parameter)))
  /** The index of the chosen pet in the list. */
  curIndexSkin = 0
  #clock = 0

  override onLoad(): void {
    super.onLoad()
    this.listSkin.selectedCallBack = (_row, index) => {
      this.curIndexSkin = index
      this.refreshRightInfo()
    }
    this.box.onStep = () => this.#send(ProtoId.C_758)
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.CLOTHESPRESSPET_JH, () => {
      this.box.flash()
      this.draw()
    })
    events.addEvent(EventType.CLOTHESPRESSPET_HH, () => this.refreshRightInfo())
    events.addEvent(EventType.ITEM_CHANGE, () => this.draw())
  }
  override onEnable(): void {
    this.#clock = TimeManager.doLoop(() => this.#tick(), 1)
  }
  override onDisable(): void {
    TimeManager.clearTimer(this.#clock)
  }

  /** The id of the chosen pet. The rows are numbered from 1. */
  get #petId(): number {
    return this.curIndexSkin + 1
  }
  get curData(): TableRow<'FashionPetCfg'> | undefined {
    return DataManager.getData('FashionPetCfg', this.#petId)
  }
  /** Whether the player has the chosen pet. */
  get isJH(): boolean {
    return timeLeft(this.#petId) > 0
  }
  #send(id: ProtoId.C_758 | ProtoId.C_759): void {
    NetAPI.sendMsg(id, { id: this.#petId })
  }

  override draw(): void {
    this.listSkin.data = rows('FashionPetCfg').map(({ id, name, needItem }) => {
      const left = timeLeft(id)
      return {
        name,
        item: needItem?.[0]?.[0] ?? '',
        isOwned: left > 0,
        isDue: isDue(id, needItem),
        ...(left > 0 && left < LONG && { state: DateUtils.formatLeftTime(left) }),
      }
    })
    this.listSkin.selectedId = this.curIndexSkin
    this.refreshRightInfo()
  }
  /** Redraws every second if a pet has a countdown. */
  #tick(): void {
    if (this.listSkin.data.some(({ state }) => state)) this.draw()
  }

  refreshRightInfo(): void {
    const pet = this.curData
    if (!pet) return
    const { isJH } = this
    const isOut = GameAPI.me.clothesPetHuanHuaid === Number(pet.id)
    this.stage.show({ name: pet.name, beast: pet.res })
    this.box.showOnce({
      gives: [pet.magic, pet.magicPars ?? []],
      cost: pet.needItem ?? [],
      // a pet that stays only for some time can still be bought for good
      isOwned: isJH && !isDue(pet.id, pet.needItem),
    })
    this.btnFight.node.active = isJH
    this.btnFight.text = isOut ? '已出战' : '出战'
    this.btnFight.interactable = !isOut
    this.txtWay.text = isJH ? '' : `获取：${pet.way ?? ''}`
    this.skills.data = (pet.skillId ?? []).map(skillId => ({ skillId, works: isJH }))
    const isOffered = !isJH && isGift(pet) && !GameAPI.numberOf(ATT.attr_zuanshi_vip) && mayOpen(...SPONSORS)
    this.txtGift.text = isOffered ? HtmlUtils.addLinkHtml('钻石特权相赠', OFFER, COLOR_CONST.GREEN) : ''
  }
}
