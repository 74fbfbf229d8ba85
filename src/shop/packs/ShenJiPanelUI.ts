import { priceOf } from '../../activities/offers/pay'
import { priceText } from '../../activities/offers/purchase'
import { RewardCell } from '../../activities/pages/RewardRow'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { SKILL_DAODAOQIEGE, SKILL_HUTISHENDUN } from '../../config/constants'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { TimeDisplay } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import AttrBaseComp from '../../ui/costs/AttrBaseComp'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TabComp } from '../../ui/widgets/TabComp'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { RechargeManager } from '../recharge/RechargeManager'
import { ACTIVITY, isBought, packRows, requestPacks } from './packs'

/** The end of the skills' row ids: they are sold at level 3. */
const LEVEL_SUFFIX = '003'
const { PINK, DEFAULT_MAIN } = COLOR_CONST
const pink = (text: string): string => HtmlUtils.setColor(text, PINK)
/** The two packs in the order of the tabs. `skills` has a skill for each profession. */
const packs = [
  {
    skills: SKILL_DAODAOQIEGE,
    icon: 'bloody-sword',
    color: '#ff8a5a',
    /** `flays` is the part of the victim's life that a blow costs, in percent. */
    words: (flays = 0) => [pink('刀刀切割lv3'), ':刀刀切割', pink(`最大生命${flays}%`)],
  },
  {
    skills: SKILL_HUTISHENDUN,
    icon: 'shield-reflect',
    color: '#a9dcf5',
    words: () => [pink('护体神盾lv3'), '：被攻击时有', pink('10%概率'), '形成护体神盾格挡', pink('3次伤害')],
  },
] as const

type Params = string | { tab?: number | string } | null | undefined

/** The window that sells two skills in packs. They can't be learned in another way. */
export default class SuperShenJiPanel extends UIPanel {
  readonly tab = this.part('tab', TabComp)
  readonly eff_node = this.sprite('eff_node')
  readonly img_title = this.label('img_title')
  readonly txt_desc = this.rich('txt_desc')
  readonly txt_desc_2 = this.rich('txt_desc_2')
  readonly attr_node = this.part('attr_node', AttrBaseComp)
  readonly buy_item = this.list('buy_item', RewardCell)
  readonly btn_buy = this.button('btn_buy', () => this.#buy())
  readonly img_finish_buy = this.child('img_finish_buy')
  readonly timer = this.part('timer', TimerComp)
  #index = 0

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = index => this.#show(index)
    EventProxy.create(this.node).addEvent(EventType.RECHARGE_SUCCESS, () => this.#requestState())
  }

  /** Opens the given tab, or that of the first pack that isn't bought yet. */
  override refresh(params?: Params): void {
    const [first] = packRows()
    const firstUnbought = first && isBought(first) ? 1 : 0
    const tab = typeof params === 'object' ? params?.tab : params
    if (tab === undefined) this.#index = firstUnbought
    else this.#index = Number(tab) === 1 ? 1 : 0
    this.tab.open(this.#index)
    super.refresh()
  }
  override draw(): void {
    this.timer.clear()
    this.timer.init({ text: '{0}后活动消失', display: TimeDisplay.DISPLAY_D_OR_H })
    this.timer.countDown(Math.max(0, ActiveManager.instance.getLeftTime(ACTIVITY)))
    this.#requestState()
  }

  #requestState(): void {
    requestPacks(() => {
      if (this.isValid) this.#show(this.#index)
    })
  }

  #show(index: number): void {
    this.#index = index
    const [row, pack] = [packRows()[index], packs[index]]
    if (!row || !pack) return
    const skill = DataManager.getData('SkillCfg', `${pack.skills[GameAPI.me.job]}${LEVEL_SUFFIX}`)
    this.eff_node.show({ icon: pack.icon, color: pack.color })
    this.img_title.text = skill?.name ?? ''
    this.txt_desc.text = HtmlUtils.setColor(row.desc ?? '', DEFAULT_MAIN)
    this.txt_desc_2.text = pack.words(skill?.flays).join('')
    this.attr_node.init(skill?.magicAttr ?? null, skill?.magicAttrPars ?? null)
    this.buy_item.data = row.awardMagicPars ?? []
    const isOwned = isBought(row)
    this.img_finish_buy.active = isOwned
    this.btn_buy.node.active = !isOwned
    this.btn_buy.text = priceText(priceOf(row))
  }
  #buy(): void {
    const row = packRows()[this.#index]
    if (!row) return
    // a price in real money names the gift instead of an amount
    const [, giftId] = priceOf(row)
    RechargeManager.sendRechargeById(String(giftId), { id: row.pid, subid: row.id })
  }
}
