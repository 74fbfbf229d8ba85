import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST, PK_RELATION } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { DataAPI } from '../../core/DataAPI'
import { DateUtils } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { RemoteLoadManager } from '../../core/loading/RemoteLoadManager'
import { RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { StringUtils } from '../../core/StringUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import { Node } from '../../engine/Node'
import type { Critter } from '../figures/Critter'
import { ALTAR, FLAG } from '../figures/CritterConst'
import { CritterManager } from '../figures/CritterManager'
import type { EffectComp } from '../figures/EffectComp'
import { BATTLE_MAP } from '../map/mapIds'
import { itemPicture } from '../map/mapPictures'
import { LineKind, PlateLine } from './crowd'
import { HeadBase, stack } from './HeadBase'
import { PlatePlace } from './PlatePlace'
import { PlateBar, PlateNumber, PlatePicture, PlateText, part } from './plateParts'

const { BLUE, ENEMY, FRIEND, WHITE, DEFAULT_MAIN } = COLOR_CONST

/** The effects that mark a flag as free, the player's guild's own, or another guild's. */
const flagMarks = { free: 500053, own: 500054, taken: 500052 }

/** The opacity of the plate of an invisible companion. */
const STEALTH = 180
/** Ms after the last hit until the life bar disappears. */
const BAR_STAYS = 10_000
const PURE_RED = '#ff0000'
/** Pixels by which a name is at least below its node. */
const NAME_DROP = 18
/** The height of a name above the ground, if the figure is tall enough. */
const NAME_RISE = 4
/** The sizes of the names. */
const [NAME_SIZE, BOSS_NAME_SIZE] = [18, 26]
/** The width of a title that is an effect. */
const TITLE_WIDTH = 100

/** Whether a setting is on, as it is by default. */
const isOn = (key: string): boolean => UserConfigManager.getConfigVal(key, 1) === 1

/** The plate of a monster, or of something to collect. Life is shown while it is selected, and for a moment after. */
export class HeadMonster extends HeadBase {
  static override readonly className: string = 'HeadMonster'

  static make(): Node {
    const node = new Node('HeadMonster')
    node.addComponent(HeadMonster)
    return node
  }

  // most monsters are never selected, and few have a guild or title, so these parts are only made when needed
  barHp: PlateBar | null = null
  txtHp: PlateNumber | null = null
  txtGuild: PlateText | null = null
  readonly #playing: EffectComp[] = []
  readonly titleNode = new PlatePlace(this.#playing, this.node, 'title')
  titleSp: PlatePicture | null = null
  titleUrl = ''
  /** The time of the last hit or selection, in ms. */
  lastUpdateTime = 0
  #countdown = 0

  // ---- showing attributes ----

  protected override updateByDataSource(): void {
    this.showBloodBar(false)
    super.updateByDataSource()
    this.updateName()
    this.updateTitle()
    this.refresh()
  }

  refresh(): void {
    this.onHpChange()
    this.#updateVisibility()
    this.#showCountdown()
  }

  override updateAttValue(att: ATT): void {
    switch (att) {
      case ATT.net_hp:
      case ATT.net_maxhp:
        this.onHpChange()
        break
      case ATT.net_dead:
        this.#updateVisibility()
        if (this.node.active) this.onHpChange()
        break
      case ATT.net_name:
      case ATT.net_guild_name:
      case ATT.net_show_name:
        this.updateName()
        break
      case ATT.attr_yinshen:
        this.#updateVisibility()
    }
  }

  /** Hides the plate of dead figures, and of invisible ones that don't belong to the player. */
  #updateVisibility(): void {
    const { data } = this
    if (!data) return
    const isHidden = data.getNumber(ATT.attr_yinshen) !== 0
    const owner = data.getString(ATT.net_owner_id)
    const isOwn = owner !== '' && owner === GameAPI.selfId
    this.node.opacity = isHidden && isOwn ? STEALTH : 255
    this.node.active = !data.getBoolen(ATT.net_dead) && (isOwn || !isHidden)
  }

  /** Arranges the rows above the head, from bottom to top, each with its height. The name isn't among them. */
  #arrange(): void {
    stack(
      2,
      [this.barHp?.node ?? null, 10],
      [this.txtHp?.node ?? null, 16],
      [this.txtGuild?.node ?? null, 20],
      [this.titleNode.node, this.titleNode.node?.height ?? 0],
    )
  }
  /** The name is below its place, at the figure's feet, so that it doesn't cover the body. */
  protected override makeName(): PlateText {
    const name = part(this.node.addChild(new Node('nodeName')), 'txtName', PlateText)
    name.node.y = -NAME_DROP
    return name
  }
  /**
   * Moves the name from the plate, which is above the head, down to the feet. Its node is always at 0.3 of the figure's
   * height. There the text would cover the body, so it is lowered further: by the rest, but at least by NAME_DROP.
   */
  override setNamePos(height: number): void {
    this.txtName.node.parent?.setPosition(0, -0.7 * height)
    this.txtName.node.y = -Math.max(NAME_DROP, 0.3 * height - NAME_RISE)
  }

  // ---- life ----

  onHpChange(): void {
    const hp = this.data?.getNumber(ATT.net_hp) ?? 0
    const max = this.data?.getNumber(ATT.net_maxhp) ?? 0
    this.lastUpdateTime = ServerTimeUtils.timeStamp
    this.txtHp?.show(`${hp}/${max}`)
    if (this.barHp) this.barHp.progress = max > 0 ? hp / max : 0
  }

  override doSelected(selected: boolean): void {
    super.doSelected(selected)
    this.lastUpdateTime = ServerTimeUtils.timeStamp
    if (selected && this.data?.getNumber(ATT.net_maxhp)) this.showBloodBar(true)
  }

  /** Shows or hides bar and number of the life, as far as the settings allow. */
  showBloodBar(shown: boolean): void {
    if (shown && !this.barHp) {
      this.barHp = part(this.node, 'hpBar', PlateBar)
      this.txtHp = part(this.node, 'txtHp', PlateNumber)
      this.lines.push(
        new PlateLine(this, LineKind.hp, this.barHp),
        new PlateLine(this, LineKind.number, this.txtHp),
      )
      EventProxy.create(this.node).addEvent(EventType.USER_SETTING_CHANGE, key => {
        if (key !== UserConst.showHpBar && key !== UserConst.showHpNum) return
        this.showBloodBar(false)
        // if the monster is selected, this shows what the settings allow now
        this.doSelected(this._isSelected)
      })
    }
    if (!this.barHp || !this.txtHp) return
    this.barHp.node.active = shown && isOn(UserConst.showHpBar)
    this.txtHp.node.active = shown && isOn(UserConst.showHpNum) && !GameUtils.isFireMap()
    if (this.barHp.node.active || this.txtHp.node.active) this.onHpChange()
    this.#arrange()
  }

  override update(dt: number): void {
    super.update(dt)
    for (const effect of this.#playing) effect.onFrame(dt)
    if (this._isSelected || !this.barHp?.node.active) return
    if (ServerTimeUtils.timeStamp - this.lastUpdateTime > BAR_STAYS) this.showBloodBar(false)
  }

  // ---- name, guild and flag ----

  override updateName(): void {
    const { data } = this
    if (!data) return
    const guild = data.getString(ATT.net_guild_name)
    const isEnemy = data.getValue(ATT.net_pk_relation) === PK_RELATION.ENEMY
    let color = data.getString(ATT.net_name_color) || DEFAULT_MAIN
    // only altars and flags show their guild
    let guildColor: string | null = null

    const id = data.getString(ATT.net_template_id)
    if (DataAPI.getMonsterData(id)?.subType === ALTAR) guildColor = color = isEnemy ? ENEMY : FRIEND
    else if (DataManager.getData('CollectCfg', id)?.subType === FLAG) guildColor = color = this.#markFlag()
    if (GameAPI.curMapId === BATTLE_MAP) color = isEnemy ? ENEMY : BLUE

    this.txtName.node.active = data.getBoolen(ATT.net_show_name)
    const isMarkedAsBoss = data.getNumber(ATT.net_boss_foot_effect) > 0
    this.txtName.size = isMarkedAsBoss ? BOSS_NAME_SIZE : NAME_SIZE
    this.txtName.color = color
    // a countdown sets the name by itself
    if (!this.#countdown) this.txtName.text = data.getString(ATT.net_name)
    this.#showGuild(guildColor ? guild : '', guildColor ?? DEFAULT_MAIN)
    this.#arrange()
  }

  #showGuild(guild: string, color: string): void {
    if (!guild && !this.txtGuild) return
    if (!this.txtGuild) {
      this.txtGuild = part(this.node, 'txtGuild', PlateText)
      this.lines.push(new PlateLine(this, LineKind.guild, this.txtGuild))
    }
    this.txtGuild.node.active = guild !== ''
    this.txtGuild.color = color
    this.txtGuild.text = guild
  }

  /** The colour of a flag, by its owner. It also puts the owner's mark on the flag. */
  #markFlag(): string {
    const owner = this.data?.getString(ATT.net_owner_id) ?? ''
    const ownGuild = GameAPI.getPlayerValue<string>(ATT.net_guild_id) ?? ''
    const holder = owner === ownGuild ? 'own' : 'taken'
    const state = owner ? holder : 'free'
    const flag = CritterManager.instance.getCritter<Critter>(this.data?.getString(ATT.net_chrId) ?? '')
    flag?.removeEffect('duoqizhanEffect')
    flag?.addEffect('duoqizhanEffect', flagMarks[state])
    return { free: WHITE, own: BLUE, taken: ENEMY }[state]
  }

  /** Shows a countdown in the name of figures that disappear after a while. */
  #showCountdown(): void {
    TimeManager.clearTimer(this.#countdown)
    this.#countdown = 0
    const left = this.data?.getNumber(ATT.net_disapear_time) ?? 0
    if (left <= 0) return
    const name = this.data?.getString(ATT.net_name) ?? ''
    const template = name.includes('%s') ? name.replace('%s', '{0}') : `${name} {0}`
    const end = ServerTimeUtils.clientTime + left
    const write = () => {
      const rest = Math.max(0, end - ServerTimeUtils.clientTime)
      this.txtName.text = StringUtils.formatStr(template, DateUtils.formatLeftTime(rest))
      if (rest === 0) TimeManager.clearTimer(this.#countdown)
    }
    this.#countdown = TimeManager.doLoop(write, 1)
    write()
    this.txtName.color = PURE_RED
  }

  // ---- title ----

  updateTitle(): void {
    this.#clearTitle()
    const monster = DataManager.getData('MonsterCfg', this.data?.getString(ATT.net_template_id) ?? '')
    const title = monster?.title ? DataManager.getData('TitleCfg', monster.title) : undefined
    if (title?.resId) {
      this.titleNode.show(true)?.setSize(TITLE_WIDTH, Number(title.th) || 0)
      this.titleNode.play(title.resId)
    } else if (title?.imgUrl) {
      this.titleUrl = RemoveLoadUtils.getImgUrl(title.imgUrl)
      itemPicture(this.titleUrl, (url, sheet) => {
        if (url !== this.titleUrl || !sheet) return
        const row = this.titleNode.show(true)
        row?.setSize(sheet.width, sheet.height)
        if (row) this.titleSp ??= part(row, 'titleSp', PlatePicture)
        if (this.titleSp) this.titleSp.sheet = sheet
        this.#arrange()
      })
    }
    this.#arrange()
  }
  #clearTitle(): void {
    this.titleNode.show(false)
    this.titleNode.play(0)
    if (this.titleSp) this.titleSp.sheet = null
    if (this.titleUrl) RemoteLoadManager.getInstance().releaseRes(this.titleUrl)
    this.titleUrl = ''
  }

  override unuse(): void {
    super.unuse()
    // things to collect have their name at its original place
    this.setNamePos(0)
    this.#clearTitle()
    // without data this only ends the countdown
    this.#showCountdown()
  }
}
