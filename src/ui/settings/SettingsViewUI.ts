import { cameraScale, GuajiBlockKeys, UserConst, userDefaults } from '../../config/UserConst'
import { AudioManager } from '../../core/AudioManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { onTouch } from '../../engine/touch'
import { nativeManager } from '../../needs/nativeManager'
import { pfManger } from '../../needs/pfManger'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { vipManager } from '../../needs/vipManager'
import { MsgManager } from '../notices/MsgManager'
import { PANEL_ID } from '../panels/PANEL_ID'
import UIManager from '../panels/UIManager'
import { type Choice, ChoiceRow, isOn, SettingsPage } from './SettingsPage'

/** A switch of this page. */
interface GeneralChoice extends Choice {
  /** The VIP right that is needed to turn it on. */
  readonly right?: 'AutoUseExp'
  /** Whether only the Drovan editions of the game have the switch. Some texts and settings differ in these. */
  readonly onlyDrovan?: true
}

const choices: readonly GeneralChoice[] = [
  { label: '自动挂机屏蔽', key: UserConst.GuajiBlock },
  { label: '显示人名', key: UserConst.showName },
  { label: '显示血条', key: UserConst.showHpBar },
  { label: '显示数字', key: UserConst.showHpNum },
  { label: '怪物简装', key: UserConst.monsterSimple },
  { label: '显示震屏', key: UserConst.showShake },
  { label: '残血提示', key: UserConst.nearDeathWarning, panel: PANEL_ID.DangerPanel },
  { label: '个人归属拾取', key: UserConst.pickupOwn },
  { label: '自动使用元宝经验', key: UserConst.autoUseExp, right: 'AutoUseExp', panel: PANEL_ID.VipPanel },
  { label: '自动组队', key: UserConst.autoJoinTeam, panel: PANEL_ID.TeamPanel },
  { label: '拒绝添加好友', key: UserConst.refuseFriend, panel: PANEL_ID.FriendPanel },
  { label: '拒绝帮会邀请', key: UserConst.refuseGuild, panel: PANEL_ID.FamilyPanel },
  { label: '屏蔽公告', key: UserConst.hideAnnouncement, onlyDrovan: true },
  { label: '优先红包回收', key: UserConst.prioritizeRecyclingHB, panel: PANEL_ID.HBRecyclePanel },
  { label: '人物不拾取（仅拾宠出战时生效）', key: UserConst.isSelfPickup },
]

class GeneralRow extends ChoiceRow<GeneralChoice> {}

/** A slider with its setting. */
interface Range {
  readonly key: 'sceneZoom' | 'musicVol' | 'soundVol'
  /** The text before the number. */
  readonly text: string
  /** That text after the slider has moved, if it is another one then. */
  readonly moved?: string
  apply(value: number): void
}

/** The sliders by their names. */
const ranges: Readonly<Record<string, Range>> = {
  sceneZoomSlider: {
    key: UserConst.sceneZoom,
    text: '场景缩放',
    moved: '场景放大',
    apply: zoom => EventUtils.instance.emit(EventType.MAP_SCALE, cameraScale(zoom)),
  },
  bgMusicSlider: { key: UserConst.musicVol, text: '背景音量', apply: AudioManager.setVolume },
  soundSlider: { key: UserConst.soundVol, text: '特效音量', apply: AudioManager.setSoundVolume },
}

/** Buttons that open windows for codes, by their name. */
const codes: Readonly<Record<string, { system: string; panel: PANEL_ID }>> = {
  lipin: { system: 'so_lipin', panel: PANEL_ID.GiftCodeExchangePanel },
  yaoqing: { system: 'so_yaoqing', panel: PANEL_ID.ViewInvitationCodePanel },
}

/** The value of the switches for music and sounds, until the player has used them. */
const ON = 1

/** The window's opacity (of 255) while the zoom slider is held, so that the map can be seen behind it. */
const TRANSLUCENT = 100

/** The page for display, sound and zoom, and for the player's account. */
export default class SettingsView extends SettingsPage {
  readonly choices = this.list('choices', GeneralRow)

  override onLoad(): void {
    super.onLoad()
    const isDrovan = pfManger.isDrovan()
    this.showChoices(
      this.choices,
      choices.filter(({ onlyDrovan }) => !onlyDrovan || isDrovan),
      row => this.onCheckEvents(row),
    )
    for (const name of Object.keys(ranges)) this.#initSlider(name)
    for (const key of [UserConst.musicOpen, UserConst.soundOpen])
      this.bind(
        key,
        this.toggle(key, on => this.onSoundEvents(key, on)),
        ON,
      )
    for (const name of ['lipin', 'yaoqing', 'changeRole']) this.button(name, () => this.onClick(name))
  }

  // ---- switches ----

  /** Handles a switch of the list. Some can only be turned on with a VIP right. */
  onCheckEvents({ data: { key, label, right }, box }: GeneralRow): void {
    if (right && box.isChecked && !vipManager.checkPermission(right)) {
      box.isChecked = false
      MsgManager.showErrorText(`激活${vipManager.getPermissionWithMinLv(right) || 'VIP'}开启${label}`)
    } else if (key === UserConst.GuajiBlock) this.#shield(box.isChecked)
    else this.switchTo(key, box.isChecked)
  }

  /**
   * Turns shielding while hanging up on or off, with all settings that it includes. Those that the player had turned on
   * before are on again afterwards.
   */
  #shield(on: boolean): void {
    const { getConfigVal, isChosen, setConfig } = UserConfigManager
    const chosenBeforeAutoShield = getConfigVal(UserConst.autoBlockingLink, '')
    if (on) {
      const chosenKeys = GuajiBlockKeys.filter(key => isChosen(key))
      this.switchTo(UserConst.GuajiBlock, true)
      setConfig(UserConst.guajiBlockLink, chosenKeys.join(','))
    } else {
      // without those that he has turned off since
      const chosenKeys = getConfigVal(UserConst.guajiBlockLink, '')
        .split(',')
        .filter(key => isOn(key))
      this.switchTo(UserConst.GuajiBlock, false)
      for (const key of chosenKeys) this.switchTo(key, true)
      setConfig(UserConst.guajiBlockLink, '')
    }
    // Automatic shielding keeps a list of the settings that stay on when it ends. The changes above have removed some,
    // and what shielding while hanging up includes has to stay on, too.
    const staysOn = on && GameAPI.isSetAutoShield
    setConfig(
      UserConst.autoBlockingLink,
      staysOn ? [chosenBeforeAutoShield, ...GuajiBlockKeys].join(',') : chosenBeforeAutoShield,
    )
  }

  /** Turns the music or the sounds on or off. */
  onSoundEvents(key: string, on: boolean): void {
    this.switchTo(key, on)
  }

  // ---- sliders ----

  #initSlider(name: string): void {
    const range = ranges[name]
    if (!range) return
    const slider = this.slider(`${name}/bar`, value => this.onSliderEvents(name, value))
    slider.value = UserConfigManager.getConfigVal(range.key, userDefaults[range.key])
    this.label(`${name}/lb`).text = `${range.text}${slider.value}%`
    this.own(onTouch(slider.node, 'touch-start', () => this.#onPress(name)))
    for (const end of ['touch-end', 'touch-cancel'] as const)
      this.own(onTouch(slider.node, end, () => this.#setOpacity(255)))
  }

  /** Called while a slider moves. */
  onSliderEvents(name: string, value: number): void {
    const range = ranges[name]
    if (!range) return
    this.label(`${name}/lb`).text = `${range.moved ?? range.text}${value}%`
    range.apply(value)
    this.change(range.key, value)
  }

  #onPress(name: string): void {
    AudioManager.playClick()
    if (name === 'sceneZoomSlider') this.#setOpacity(TRANSLUCENT)
  }
  #setOpacity(opacity: number): void {
    const window = UIManager.instance?.getPanelInfo(PANEL_ID.SettingsPanel)?.node
    if (window) window.opacity = opacity
  }

  // ---- buttons ----

  /** Opens a window for codes, or lets the player choose another character. */
  onClick(name: string): void {
    const code = codes[name]
    if (code) {
      // these windows belong to the settings, but are unlocked at levels of their own
      if (sysOpenManager.isOpenById(code.system, { tellsWhy: true }))
        UIManager.instance?.showPanel(code.panel)
    } else {
      // closing the window sends the settings to the server; otherwise the restarted game would load the old ones
      UIManager.instance?.closePanel(PANEL_ID.SettingsPanel)
      // the function's name in the phone's shell
      nativeManager.exec({ func: 'switchAuccount' })
      GameUtils.reloadGame()
    }
  }
}
