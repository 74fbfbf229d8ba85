import { priceOf } from '../../activities/offers/pay'
import { priceText } from '../../activities/offers/purchase'
import { Cell } from '../../activities/pages/RewardRow'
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
import { ACTIVITY, askPacks, isBought, packRows } from './packs'

const LEVEL = '003'
const { PINK, DEFAULT_MAIN } = COLOR_CONST
const pink = (text: string): string => HtmlUtils.setColor(text, PINK)
const packs = [
  {
    skills: SKILL_DAODAOQIEGE,
    icon: 'bloody-sword',
    color: '#ff8a5a',
    words: (flays = 0) => [pink('刀刀切割lv3'), ':刀刀切割', pink(`最大生命${flays}%`)],
  },
  {
    skills: SKILL_HUTISHENDUN,
    icon: 'shield-reflect',
    color: '#a9dcf5',
    words: () => [pink('护体神盾lv3'), '：被攻击时有', pink('10%概率'), '形成护体神盾格挡', pink('3次伤害')],
  },
] as const

type Wish = string | { tab?: number | string } | null | undefined

/** Two skills that nobody learns by himself, each in a pack that one buys once. */
export default class SuperShenJiPanel extends UIPanel {
  readonly tab = this.part('tab', TabComp)
  readonly eff_node = this.sprite('eff_node')
  readonly img_title = this.label('img_title')
  readonly txt_desc = this.rich('txt_desc')
  readonly txt_desc_2 = this.rich('txt_desc_2')
  readonly attr_node = this.part('attr_node', AttrBaseComp)
  readonly buy_item = this.list('buy_item', Cell)
  readonly btn_buy = this.button('btn_buy', () => this.#buy())
  readonly img_finish_buy = this.child('img_finish_buy')
  readonly timer = this.part('timer', TimerComp)
  #index = 0

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = index => this.#show(index)
    EventProxy.create(this.node).addEvent(EventType.RECHARGE_SUCCESS, () => this.#ask())
  }

  /** The tab that is wished for; else the first pack that isn't bought. */
  override refresh(wish?: Wish): void {
    const [first] = packRows()
    const usual = first && isBought(first) ? 1 : 0
    const wished = typeof wish === 'object' ? wish?.tab : wish
    this.#index = wished === undefined ? usual : Number(wished) === 1 ? 1 : 0
    this.tab.open(this.#index)
    super.refresh()
  }
  override draw(): void {
    this.timer.clear()
    this.timer.init({ text: '{0}后活动消失', display: TimeDisplay.DISPLAY_D_OR_H })
    this.timer.countDown(Math.max(0, ActiveManager.instance.getLeftTime(ACTIVITY)))
    this.#ask()
  }

  #ask(): void {
    askPacks(() => {
      if (this.isValid) this.#show(this.#index)
    })
  }

  #show(index: number): void {
    this.#index = index
    const [row, pack] = [packRows()[index], packs[index]]
    if (!row || !pack) return
    const skill = DataManager.getData('SkillCfg', `${pack.skills[GameAPI.me.job]}${LEVEL}`)
    this.eff_node.show({ icon: pack.icon, color: pack.color })
    this.img_title.text = skill?.name ?? ''
    this.txt_desc.text = HtmlUtils.setColor(row.desc ?? '', DEFAULT_MAIN)
    this.txt_desc_2.text = pack.words(skill?.flays).join('')
    this.attr_node.init(skill?.magicAttr ?? null, skill?.magicAttrPars ?? null)
    this.buy_item.data = row.awardMagicPars ?? []
    const isHad = isBought(row)
    this.img_finish_buy.active = isHad
    this.btn_buy.node.active = !isHad
    this.btn_buy.text = priceText(priceOf(row))
  }
  #buy(): void {
    const row = packRows()[this.#index]
    if (row) RechargeManager.sendRechargeById(String(priceOf(row)[1]), { id: row.pid, subid: row.id })
  }
}
