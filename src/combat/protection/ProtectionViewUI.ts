import { UserConst, userDefaults } from '../../config/UserConst'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MyUtils } from '../../core/MyUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { ToggleGroup } from '../../engine/page/Toggle'
import { getItemName } from '../../items/things/rows'
import { vipManager } from '../../needs/vipManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { hasWindow } from '../../ui/panels/windows'
import { type Choice, ChoiceRow, SettingsPage } from '../../ui/settings/SettingsPage'
import { potionList } from './Potions'

/** A setting that does something as soon as life or mana falls below a threshold. */
interface Protection {
  readonly key: 'autoUseBack' | 'autoUseRandomTeleport' | 'autoUseHpDrug' | 'autoUseMpDrug'
  readonly threshold: 'useBackVPT' | 'useRandomVPT' | 'useHpDrugVPT' | 'useMpDrugVPT'
  /** The text before and after the threshold. */
  readonly text: readonly [string, string]
}
/** The settings by the name of their node. The potions for mana are drunk by the server, all others by the client. */
const protections: Readonly<Record<string, Protection>> = {
  huicheng: {
    key: UserConst.autoUseBack,
    threshold: UserConst.useBackVPT,
    text: ['角色生命低于', '%，自动使用回城石'],
  },
  chuansong: {
    key: UserConst.autoUseRandomTeleport,
    threshold: UserConst.useRandomVPT,
    text: ['角色生命低于', '%，自动使用随机传送石'],
  },
  hpDrug: {
    key: UserConst.autoUseHpDrug,
    threshold: UserConst.useHpDrugVPT,
    text: ['角色生命低于', '%，自动使用瞬回药'],
  },
  mpDrug: {
    key: UserConst.autoUseMpDrug,
    threshold: UserConst.useMpDrugVPT,
    text: ['角色魔法低于', '%，自动使用瞬回药'],
  },
}

/** The number of potions that fit on the page. */
const MAX_POTIONS = 5
/** The area in which an automatic fight looks for monsters. */
enum Scope {
  NOT_CHOSEN = 0,
  NEAR = 1,
  ALL = 2,
}

/** The settings page of automatic fights: how the player is protected, and how far he goes to find monsters. */
export default class ProtectionView extends SettingsPage {
  readonly drugs = this.list('drugs', ChoiceRow<Choice>)
  readonly autoBuyDrug = this.toggle('autoBuyDrug', on => this.onCheckEvents3(on))
  readonly scope = this.child('scope')
  readonly group = this.part('scope/choices', ToggleGroup)
  readonly near = this.toggle('scope/choices/near', () => this.onHangCheckEvents(Scope.NEAR))
  readonly all = this.toggle('scope/choices/all', () => this.onHangCheckEvents(Scope.ALL))
  readonly allText = this.rich('scope/choices/all/lb')

  override onLoad(): void {
    super.onLoad()
    for (const [name, guard] of Object.entries(protections)) this.#setUp(name, guard)
    this.bind(UserConst.autoBuyDrug, this.autoBuyDrug)
    const drugs = potionList().slice(0, MAX_POTIONS)
    // the player may drink each potion until he switches it off
    for (const id of drugs)
      if (!UserConfigManager.userConfig.has(`autoDrug${id}`)) UserConfigManager.setConfig(`autoDrug${id}`, 1)
    this.showChoices(
      this.drugs,
      drugs.map(id => ({ key: `autoDrug${id}`, label: getItemName(id) })),
      ({ data: { key }, box }) => this.switchTo(key, box.isChecked),
    )
    this.#setUpScope()
  }

  // ---- thresholds ----

  #setUp(name: string, { key, threshold }: Protection): void {
    this.bind(
      key,
      this.toggle(`${name}/box`, on => this.switchTo(key, on)),
    )
    const bar = this.slider(`${name}/bar`, value => this.onSliderEvents(name, value))
    bar.value = UserConfigManager.getConfigVal(threshold, userDefaults[threshold])
    this.#showText(name, bar.value)
  }
  #showText(name: string, value: number): void {
    const [before, after] = protections[name]?.text ?? []
    this.label(`${name}/box/lb`).text = `${before}${MyUtils.GetPreciseDecimal(value)}${after}`
  }
  /** The player moves the slider of a threshold. */
  onSliderEvents(name: string, value: number): void {
    const { threshold } = protections[name] ?? {}
    if (!threshold) return
    this.#showText(name, value)
    this.change(threshold, value)
  }

  /** The player lets the figure buy potions that run out, or stops that. */
  onCheckEvents3(on: boolean): void {
    this.switchTo(UserConst.autoBuyDrug, on)
  }

  // ---- hunting area ----

  #setUpScope(): void {
    const mayChoose = Boolean(vipManager.checkPermission('AllMapHangUp'))
    // hidden as long as there is no VIP window where players could get this right
    this.scope.active = mayChoose || hasWindow(PANEL_ID.VipPanel)
    if (!mayChoose) {
      const right = `（${vipManager.getPermissionWithMinLv('AllMapHangUp')}解锁）`
      this.allText.text = HtmlUtils.setColor('全图挂机', '#a5906f') + HtmlUtils.setColor(right, '#fff100')
      return
    }
    const scope = UserConfigManager.getConfigVal<number>(UserConst.autoGameScope, Scope.NOT_CHOSEN)
    if (scope === Scope.NOT_CHOSEN) UserConfigManager.setConfig(UserConst.autoGameScope, Scope.ALL)
    const chosen = scope === Scope.NEAR ? this.near : this.all
    chosen.isChecked = true
  }
  /** The player chooses how far automatic fights go. Without the right to the whole map they stay near. */
  onHangCheckEvents(scope: Scope): void {
    if (scope === Scope.ALL && !vipManager.checkPermission('AllMapHangUp')) {
      MsgManager.showErrorText(`开通${vipManager.getPermissionWithMinLv('AllMapHangUp')}可激活全图挂机`)
      this.near.isChecked = true
      this.change(UserConst.autoGameScope, Scope.NEAR)
    } else this.change(UserConst.autoGameScope, scope)
  }
}
