import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { PK_RELATION } from '../../config/enums'
import { Lang } from '../../config/Lang'
import { UserConst } from '../../config/UserConst'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { Node } from '../../engine/Node'
import { CritterType } from '../figures/CritterConst'
import type { EffectComp } from '../figures/EffectComp'
import { ARENAS } from '../map/mapIds'
import { LineKind, PlateLine } from './crowd'
import { HeadBase, stack } from './HeadBase'
import { nameColors } from './nameColors'
import { PlatePlace } from './PlatePlace'
import { PlateBar, PlateNumber, PlatePicture, PlateText, part } from './plateParts'

/** The opacity of the player's own plate while he is invisible. */
const STEALTH = 180
/** Pixels between the head and the first row. */
const ROWS_FROM = 2
const TITLE = { width: 100, height: 60 }
/** The size of a badge. Its picture is drawn too low, so it is moved up by `rise` pixels. */
const BADGE = { width: 90, height: 40, rise: 12 }

/** The most kills on a floor of the tower, and the most lives in a contest, that a plate shows. */
const MOST_KILLS = 4
const MOST_LIVES = 6

const setting = (key: string, fallback: 0 | 1): boolean => UserConfigManager.getConfigVal(key, fallback) === 1
/** The two numbers in a text such as "2,3". */
const pair = (text: string): readonly [number, number] => {
  const [a, b] = text.split(',').map(Number)
  return [a ?? 0, b ?? 0]
}

/** A row of small icons. */
const badges = (parent: Node, count: number, name: (i: number) => string, icon: string, color: string) =>
  Array.from({ length: count }, (_, i) => {
    const picture = part(parent, name(i), PlatePicture)
    picture.node.setSize(20, 20)
    picture.node.x = (i - (count - 1) / 2) * 22
    picture.look = { icon, color }
    return picture
  })

/** The plate of a player: name and guild, life, titles and badges. */
export class HeadPlayer extends HeadBase {
  static override readonly className: string = 'HeadPlayer'

  static make(): Node {
    const node = new Node('HeadPlayer')
    node.addComponent(HeadPlayer)
    return node
  }

  readonly barHp = part(this.node, 'hpBar', PlateBar)
  readonly txtHp = part(this.node, 'txtHp', PlateNumber)
  #guild: PlateText | null = null
  readonly #playing: EffectComp[] = []
  /** The effect of the player's land of gods and demons (神魔), behind all other rows. */
  readonly vereDiEffNode = new PlatePlace(this.#playing, this.node, 'verediEff', 0)
  /** The badge of the player's divine might (神威). */
  readonly nodeShenwei = new PlatePlace(this.#playing, this.node, 'shenwei')
  readonly titleNodes = ['title1', 'title2'].map(name => new PlatePlace(this.#playing, this.node, name))
  /** The kills on a floor of the tower, and the lives in a contest. */
  readonly titleKillNode = new PlatePlace(this.#playing, this.node, 'titleKill')
  readonly pkReliveNode = new PlatePlace(this.#playing, this.node, 'pkReliveTimes')
  #kills: PlatePicture[] = []
  #hearts: PlatePicture[] = []

  override onLoad(): void {
    super.onLoad()
    this.lines.push(
      new PlateLine(this, LineKind.hp, this.barHp),
      new PlateLine(this, LineKind.number, this.txtHp),
      ...[this.nodeShenwei, ...this.titleNodes].map(place => new PlateLine(this, LineKind.title, place)),
    )
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.MAP_WILL_CHANGE, this.#onMap, this)
    events.addEvent(EventType.USER_SETTING_CHANGE, this.#onSetting, this)
  }

  /** The player's own plate remains during a change of maps, but some maps show less on it. */
  #onMap(): void {
    if (!this.data) return
    this.#showBar()
    this.updateHpShow()
    this.updateShenwei()
  }

  #onSetting(key: string): void {
    if (!this.data) return
    if (key === UserConst.showHpBar) this.#showBar()
    else if (key === UserConst.showHpNum) this.updateHpShow()
    else if (key === UserConst.showName) this.#showName()
    else if (key === UserConst.shieldTitle) this.updateTitle()
    else if (key === UserConst.shieldFenghao) this.updateShenwei()
  }

  // ---- showing attributes ----

  protected override updateByDataSource(): void {
    super.updateByDataSource()
    this.onRefresh()
  }

  onRefresh(): void {
    if (!this.node.active || !this.data) return
    this.#showBar()
    this.updateHpShow()
    this.#showName()
    this.updateShenwei()
    this.updateTitle()
    this.updateKillCount()
    this.updateBattleReliveTimes()
    this.updateSMEff()
    this.#showPlate()
  }

  override updateAttValue(att: ATT): void {
    switch (att) {
      case ATT.net_hp:
      case ATT.net_maxhp:
      case ATT.net_zslevel:
      case ATT.net_dead:
        this.onHpChange()
        break
      case ATT.net_name:
      case ATT.net_guild_name:
      case ATT.net_guild_title:
      case ATT.net_group:
      case ATT.net_chengMing:
      case ATT.net_pkvalue:
      case ATT.net_pk_relation:
        this.updateName()
        this.updateHpShow()
        break
      case ATT.net_title:
      case ATT.net_map_title:
      case ATT.map_show_title:
      case ATT.net_level:
        this.updateTitle()
        break
      case ATT.net_fenghao_lv:
        this.updateShenwei()
        break
      case ATT.net_veredi_lv:
        this.updateSMEff()
        break
      case ATT.attr_sixtower_kill:
        this.updateKillCount()
        break
      case ATT.battle_relive_times:
        this.updateBattleReliveTimes()
        break
      case ATT.attr_yinshen:
      case ATT.net_hide:
        this.#showPlate()
    }
  }

  override doSelected(selected: boolean): void {
    super.doSelected(selected)
    this.#showPlate()
  }

  #is(type: CritterType): boolean {
    return this.data?.getNumber(ATT.net_type) === type
  }
  #number(att: ATT): number {
    return this.data?.getNumber(att) ?? 0
  }
  #text(att: ATT): string {
    return this.data?.getString(att) ?? ''
  }

  /** Arranges the rows above the head, from bottom to top. */
  #arrange(): void {
    stack(
      ROWS_FROM,
      [this.barHp.node, 12],
      [this.txtHp.node, 16],
      [this.txtName.node, 22],
      [this.#guild?.node ?? null, 20],
      [this.titleKillNode.node, 24],
      [this.pkReliveNode.node, 24],
      [this.nodeShenwei.node, 30],
      ...this.titleNodes.map(({ node }) => [node, TITLE.height] as const),
    )
    if (this.nodeShenwei.node) this.nodeShenwei.node.y += BADGE.rise
    if (this.vereDiEffNode.node) this.vereDiEffNode.node.y = this.txtName.node.y
  }

  // ---- life ----

  #showBar(): void {
    this.barHp.isOwn = this.#is(CritterType.SELF)
    this.barHp.node.active = setting(UserConst.showHpBar, 1) && !GameUtils.isFireMap()
    this.onHpChange()
    this.#arrange()
  }
  /** Shows or hides the number of the life, which arenas and the campfire never show. */
  updateHpShow(): void {
    const isArena = ARENAS.includes(GameAPI.curMapId)
    this.txtHp.node.active = setting(UserConst.showHpNum, 1) && !isArena && !GameUtils.isFireMap()
    this.#arrange()
  }

  onHpChange(): void {
    const hp = Math.max(0, this.#number(ATT.net_hp))
    const max = Math.max(1, this.#number(ATT.net_maxhp))
    const rebirths = this.#number(ATT.net_zslevel)
    // "F" is shown as the word for rebirths
    this.txtHp.show(rebirths > 0 ? `${hp}/${max}/F${rebirths}` : `${hp}/${max}`)
    this.barHp.progress = hp / max
  }

  // ---- name and guild ----

  #showName(): void {
    this.txtName.node.active = setting(UserConst.showName, 1)
    this.updateName()
  }

  override updateName(): void {
    if (!this.data) return
    const guild = this.#text(ATT.net_guild_name)
    const { name: nameColor, guild: guildColor } = nameColors(this.data)
    this.txtName.color = nameColor
    this.barHp.isFoe = this.#number(ATT.net_pk_relation) === PK_RELATION.ENEMY
    this.txtName.text = GameUtils.getRealName(this.#text(ATT.net_name))
    if (guild || this.#guild) {
      this.txtGuildName.node.active = guild !== ''
      this.txtGuildName.color = guildColor
      this.txtGuildName.text = guild && guild + this.#position()
    }
    this.#arrange()
  }

  /** The row of the guild, which is only made for players who have one. */
  get txtGuildName(): PlateText {
    if (!this.#guild) {
      this.#guild = part(this.node, 'txtGuild', PlateText)
      this.#guild.size = 16
      this.lines.push(new PlateLine(this, LineKind.guild, this.#guild))
    }
    return this.#guild
  }

  /** The player's rank in his guild, and whether it holds the city. */
  #position(): string {
    const position = this.#number(ATT.net_guild_title)
    if (position <= 0) return ''
    const guild = this.#text(ATT.net_guild_id)
    const holdsCity = guild !== '' && guild === GameAPI.me.gongshaHanghuiId
    return ` ${Lang.hangHuiTitle[position] ?? ''}${holdsCity ? Lang.gongsha_title : ''}`
  }

  // ---- titles ----

  updateTitle(): void {
    const fromMap = this.#text(ATT.net_map_title)
    const isAllowedByMap = this.data?.getValue(ATT.map_show_title) !== 0
    // the setting only hides the titles of other players
    const isHiddenBySetting = !this.#is(CritterType.SELF) && setting(UserConst.shieldTitle, 0)
    const isShown = fromMap !== '' || (isAllowedByMap && !isHiddenBySetting)
    const ids = (fromMap || this.#text(ATT.net_title) || this.#firstTitle()).split(',')
    for (const [slot, place] of this.titleNodes.entries()) {
      const id = isShown ? (ids[slot] ?? '') : ''
      place.show(id !== '')?.setSize(TITLE.width, TITLE.height)
      place.play(id && DataManager.getData('TitleCfg', id)?.resId)
    }
    this.#arrange()
  }

  /** The title of new characters, up to a certain level. */
  #firstTitle(): string {
    const [title = '', level] = DataManager.getGlobalPars('chuangjianjuesedechenghao').split(';')
    return this.#number(ATT.net_level) < Number(level) ? title : ''
  }

  // ---- badges and lives ----

  updateShenwei(): void {
    const level = this.#number(ATT.net_fenghao_lv)
    const isHidden = this.#is(CritterType.PLAYER) && setting(UserConst.shieldFenghao, 0)
    const row = this.nodeShenwei.show(level > 0 && !isHidden && !GameUtils.isFireMap())
    row?.setSize(BADGE.width, BADGE.height)
    this.nodeShenwei.play(row && DataManager.getData('ShenweiCfg', level)?.res)
    this.#arrange()
  }

  updateSMEff(): void {
    const level = this.#number(ATT.net_veredi_lv)
    const row = this.vereDiEffNode.show(level > 0)
    this.vereDiEffNode.play(row && DataManager.getData('VereDiCfg', level)?.roleResId)
    this.#arrange()
  }

  /** Shows a badge for each kill that leads to the next floor of the tower. Those that are missing are grey. */
  updateKillCount(): void {
    const [kills, max] = pair(this.#text(ATT.attr_sixtower_kill))
    const row = this.titleKillNode.show(max > 0)
    if (row && !this.#kills.length)
      this.#kills = badges(row, MOST_KILLS, i => `img${i}`, 'medal-skull', '#f2c14e')
    for (const [i, badge] of this.#kills.entries()) {
      badge.node.active = i < max
      badge.gray = i >= kills
    }
    this.#arrange()
  }

  /** Shows the lives in a contest; lost ones are grey. */
  updateBattleReliveTimes(): void {
    const text = this.#text(ATT.battle_relive_times)
    const [left, total] = pair(text)
    const row = this.pkReliveNode.show(text !== '')
    if (row && !this.#hearts.length)
      this.#hearts = badges(row, MOST_LIVES, i => `heart_${i + 1}`, 'glass-heart', '#ef3a35')
    for (const [i, heart] of this.#hearts.entries()) {
      heart.node.active = i < total
      heart.gray = i >= left
    }
    this.#arrange()
  }

  /**
   * Hides the plates of invisible players, and of those whom the settings hide while they aren't selected. The player's
   * own plate is always there.
   */
  #showPlate(): void {
    const inStealth = this.#number(ATT.attr_yinshen) !== 0
    const isHidden = !this._isSelected && this.data?.getBoolen(ATT.net_hide) === true
    if (this.#is(CritterType.SELF)) this.node.opacity = inStealth ? STEALTH : 255
    else this.node.active = !inStealth && !isHidden
  }

  // ---- updates, and the return to the pool ----

  override update(dt: number): void {
    super.update(dt)
    for (const effect of this.#playing) effect.onFrame(dt)
  }

  override unuse(): void {
    super.unuse()
    for (const place of [this.vereDiEffNode, this.nodeShenwei, ...this.titleNodes]) place.play(0)
  }
}
