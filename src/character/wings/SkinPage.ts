import '../../cultivation/growth/looks.css'
import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { all } from '../../core/rowQueries'
import GrowthBox from '../../cultivation/growth/GrowthBox'
import { LookRow } from '../../cultivation/growth/LookRow'
import LookStage from '../../cultivation/growth/LookStage'
import { SkillLine } from '../../cultivation/growth/SkillLine'
import { UIBase } from '../../ui/panels/UIBase'
import type { Look } from '../../world/figures/RoleModelComp'
import { canGain } from './rules'
import type { SkinRow } from './tables'
import { LookKind, type WornTrack } from './tracks'
import { owns } from './WingAndFaBaoManager'

/**
 * A page of skins for wings or fabao. Each is unlocked once, gives attributes and a skill, and replaces a tier's look.
 */
export abstract class SkinPage extends UIBase {
  protected abstract readonly track: WornTrack
  /** Sends the request to unlock a skin. */
  protected abstract askUnlock(id: number): void
  /** Sends the request to wear a skin. */
  protected abstract askWear(id: number): void
  /** A skin's look on the player's figure. */
  protected abstract lookOf(res: number): Look

  readonly listSkin = this.list('body/listSkin', LookRow)
  readonly stage = this.part('body/stage', LookStage)
  readonly box = this.part('body/box', GrowthBox)
  readonly skill = this.part('body/skillTip', SkillLine)
  #skins: readonly SkinRow[] = []
  /** The chosen skin, which stays chosen when the page is opened again. */
  index = 0

  override onLoad(): void {
    super.onLoad()
    this.listSkin.selectedCallBack = (_row, index) => {
      this.index = index
      this.#drawSkin()
    }
    this.box.onStep = () => this.#skin && this.askUnlock(this.#skin.id)
    this.stage.onWear = () => this.#skin && !this.#isWorn && this.askWear(this.#skin.id)
    const events = EventProxy.create(this.node)
    events.addEvent(this.track.events.skin, () => {
      this.box.flash()
      this.draw()
    })
    events.addEvent(this.track.events.look, () => this.#drawSkin())
    events.addEvent(EventType.ITEM_CHANGE, () => this.draw())
  }

  get #skin(): SkinRow | undefined {
    return this.#skins[this.index]
  }
  get #isWorn(): boolean {
    const { lookKind, look } = this.track.at
    return GameAPI.me[lookKind] === LookKind.SKIN && GameAPI.me[look] === this.#skin?.id
  }

  override draw(): void {
    // the skins that are shown at all
    this.#skins = all(this.track.skins, { xianshi: 1 })
    this.listSkin.data = this.#skins.map(({ id, name, needItem }) => {
      const isOwned = owns(this.track, id)
      return { name, item: needItem?.[0]?.[0] ?? '', isOwned, isDue: !isOwned && canGain(needItem) }
    })
    this.listSkin.selectedId = this.index
    this.#drawSkin()
  }

  #drawSkin(): void {
    const skin = this.#skin
    if (!skin) return
    const { id, name, needItem, magic, magicPars, skillId, res } = skin
    const isOwned = owns(this.track, id)
    this.stage.show({ name, look: this.lookOf(res), isWorn: isOwned ? this.#isWorn : undefined })
    this.box.showOnce({ gives: [magic, magicPars], cost: needItem ?? [], isOwned })
    this.skill.node.active = DataManager.getData('FakeSkillCfg', skillId) !== undefined
    this.skill.show({ skillId, works: isOwned })
  }
}
