import '../growth/looks.css'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { COLOR_CONST } from '../../config/enums'
import type { Row as RowOf } from '../../config/tables'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { UIBase } from '../../ui/panels/UIBase'
import Emblem from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { askStep, canStep, levelOf } from '../growth/growing'
import { hiddenWeapon } from './tracks'

type Weapon = RowOf<'AnQiCfg'>

const icons = [
  'thrown-daggers',
  'triple-needle',
  'barbed-nails',
  'two-coins',
  'flying-shuriken',
  'rope-dart',
  'chakram',
  'two-feathers',
  'heavy-rain',
  'lightning-tear',
]
/** The colours of the pictures: one for every two weapons. */
const colors = ['#9fe8b8', '#8ab8ff', '#c09aff', '#ffd27a', '#ff9a6a']
const pictureOf = ({ id }: Weapon) => ({
  icon: icons[id - 1] ?? '',
  color: colors[Math.floor((id - 1) / 2)] ?? '',
})

/** The number of the last weapon that the player owns. */
const owned = (): number => levelOf(hiddenWeapon)
/** Whether the player can buy the weapon now. */
const isNext = ({ id }: Weapon): boolean => id === owned() + 1 && canStep(hiddenWeapon)
/** Whether the weapon's daily reward can be claimed. */
const hasReward = ({ id }: Weapon): boolean =>
  id === owned() && GameAPI.getPlayerValue(ATT.anqi_every_reward_status) === 1

class WeaponRow extends Row<Weapon> {
  readonly icon = this.sprite('icon')
  readonly txtName = this.label('txtName')
  readonly txtState = this.label('txtState')

  show(weapon: Weapon): void {
    const isOwned = weapon.id <= owned()
    this.icon.show(pictureOf(weapon))
    this.icon.gray = !isOwned
    this.txtName.text = weapon.name
    this.txtState.text = isOwned ? '已激活' : '未激活'
    this.txtState.color = isOwned ? COLOR_CONST.GREEN : COLOR_CONST.GRAY
    this.mark('news', isNext(weapon) || hasReward(weapon))
  }
}

class RewardRow extends Row<Weapon['reward'][number]> {
  readonly cell = this.part('cell', ItemCell)
  show([id, count]: Weapon['reward'][number]): void {
    this.cell.init({ id, count })
  }
}

/** The page of the hidden weapons (暗器), bought one after the other. The last one gives a daily reward. */
export default class AnQiView extends UIBase {
  readonly weapons = this.list('list', WeaponRow)
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)
  readonly rewards = this.list('daily/rewards', RewardRow)
  readonly btnClaim = this.button('daily/btnClaim', () => this.#claim())

  override onLoad(): void {
    super.onLoad()
    this.weapons.selectedCallBack = () => this.#drawWeapon()
    this.box.onStep = () => {
      const { weapon } = this
      if (weapon) askStep(hiddenWeapon, { lv: weapon.id })
    }
    const events = EventProxy.create(this.node)
    events.addEvent('TRACK_STEP', track => {
      if (track !== hiddenWeapon) return
      this.refresh()
      this.box.flash()
    })
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.anqi_every_reward_status in changes) this.draw()
    })
    events.addEvent(EventType.ITEM_CHANGE, () => this.draw())
  }

  get weapon(): Weapon | undefined {
    return this.weapons.data[this.weapons.selectedId]
  }

  /** Chooses the weapon that the player can buy now, otherwise the last one that he owns. */
  override refresh(): void {
    this.weapons.data = rows('AnQiCfg')
    const index = Math.max(0, canStep(hiddenWeapon) ? owned() : owned() - 1)
    this.weapons.select(index)
    // keeps the weapon before it visible, which may have a daily reward
    this.weapons.scrollTo(Math.max(0, index - 1))
    this.#drawWeapon()
  }
  /** Redraws without changing the chosen weapon. */
  override draw(): void {
    this.weapons.data = rows('AnQiCfg')
    this.#drawWeapon()
  }

  #drawWeapon(): void {
    const { weapon } = this
    if (!weapon) return
    const { id, name, magic, magicPars, needItem = [], skill_desc, reward } = weapon
    this.emblem.show({ name, ...pictureOf(weapon), words: skill_desc })
    this.box.showOnce({ gives: [magic, magicPars], cost: needItem, isOwned: id <= owned() })
    this.box.price.active = id === owned() + 1
    this.rewards.data = reward
    this.btnClaim.text = id === owned() && !hasReward(weapon) ? '已领取' : '领取'
    this.btnClaim.interactable = hasReward(weapon)
  }

  #claim(): void {
    const { weapon } = this
    if (weapon) NetAPI.sendMsg(ProtoId.C_924, { id: weapon.id })
  }
}
