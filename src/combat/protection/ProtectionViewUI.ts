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

interface Guard {
  readonly key: 'autoUseBack' | 'autoUseRandomTeleport' | 'autoUseHpDrug' | 'autoUseMpDrug'
  readonly threshold: 'useBackVPT' | 'useRandomVPT' | 'useHpDrugVPT' | 'useMpDrugVPT'
  /** Before and after the number. */
  readonly text: readonly [string, string]
}
/** By their parts. */
const guards: Readonly<Record<string, Guard>> = {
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

/** How many potions there is room for. */
const SHOWN = 5
/** Where one hunts by oneself. */
enum Scope {
  NOT_CHOSEN = 0,
  NEAR = 1,
  ALL = 2,
}

/** What an automatic fight does to stay alive, and how far it goes. */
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
    for (const [name, guard] of Object.entries(guards)) this.#setUp(name, guard)
    this.bind(UserConst.autoBuyDrug, this.autoBuyDrug)
    const drugs = potionList().slice(0, SHOWN)
    for (const id of drugs)
      if (!UserConfigManager.userConfig.has(`autoDrug${id}`)) UserConfigManager.setConfig(`autoDrug${id}`, 1)
    this.offer(
      this.drugs,
      drugs.map(id => ({ key: `autoDrug${id}`, label: getItemName(id) })),
      ({ data: { key }, box }) => this.switchTo(key, box.isChecked),
    )
    this.#setUpScope()
  }

  // ---- thresholds ----

  #setUp(name: string, { key, threshold }: Guard): void {
    this.bind(
      key,
      this.toggle(`${name}/box`, on => this.switchTo(key, on)),
    )
    const bar = this.slider(`${name}/bar`, value => this.onSliderEvents(name, value))
    bar.value = UserConfigManager.getConfigVal(threshold, userDefaults[threshold])
    this.#tell(name, bar.value)
  }
  #tell(name: string, value: number): void {
    const [before, after] = guards[name]?.text ?? []
    this.label(`${name}/box/lb`).text = `${before}${MyUtils.GetPreciseDecimal(value)}${after}`
  }
  onSliderEvents(name: string, value: number): void {
    const { threshold } = guards[name] ?? {}
    if (!threshold) return
    this.#tell(name, value)
    this.change(threshold, value)
  }

  onCheckEvents3(on: boolean): void {
    this.switchTo(UserConst.autoBuyDrug, on)
  }

  // ---- how far ----

  #setUpScope(): void {
    const mayChoose = Boolean(vipManager.checkPermission('AllMapHangUp'))
    // what nobody can have yet isn't offered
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
  onHangCheckEvents(scope: Scope): void {
    if (scope === Scope.ALL && !vipManager.checkPermission('AllMapHangUp')) {
      MsgManager.showErrorText(`开通${vipManager.getPermissionWithMinLv('AllMapHangUp')}可激活全图挂机`)
      this.near.isChecked = true
      this.change(UserConst.autoGameScope, Scope.NEAR)
    } else this.change(UserConst.autoGameScope, scope)
  }
}
