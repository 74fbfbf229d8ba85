import { AudioManager, SoundName } from '../../core/AudioManager'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { onTouch } from '../../engine/touch'
import { hasSwitch } from '../channel/editions'
import { NativeManager } from '../channel/NativeManager'
import { Pfconst } from '../channel/Pfconst'
import { PfManger } from '../channel/PfManger'
import { PfUtils } from '../channel/PfUtils'
import { LoginScene, openScene } from './loginScenes'
import { showMessage } from './showMessage'

/** The first scene after the splash screen. It starts the platform layer and waits for the channel's login. */
export default class EnterSence extends LoginScene {
  static override readonly className: string = 'EnterSence'

  protected readonly sceneName = 'enter'
  readonly account = this.edit('box/edit')
  readonly btnEnter = this.button('box/btnEnter')

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.SDKLOGIN_SUCCESS, () => this.#goOn())
    events.addEvent(EventType.CHANGE_PID, () => this.#onEdition())
    // reacts when a touch starts, as the buttons of the scene with the characters do
    this.own(onTouch(this.btnEnter.node, 'touch-start', () => this.#login()))
    this.account.onEnter(() => this.#login())
    // on other devices the screen stays on only in the world
    if (NativeManager.isNativeIos) NativeManager.keepAwake()
    this.account.text = PfUtils.accountId
    GameUtils.isRestart = false
    PfManger.init()
    if (!NativeManager.isNative) return
    ConfigAPI.mobileHeight = NativeManager.getNotchHeight()
    ConfigAPI.statusBarDirection = NativeManager.getStatusBarDirection()
    ConfigAPI.isEmulator = NativeManager.getIsEmulator()
  }

  override onDestroy(): void {
    AudioManager.stopAudio()
  }

  #onEdition(): void {
    const { isDebugPlat } = PfManger
    this.account.node.active = isDebugPlat
    this.btnEnter.node.active = isDebugPlat || hasSwitch('enterButton', Pfconst.pid)
    AudioManager.init()
    AudioManager.playMusic(SoundName.login)
  }

  /** Opens the choice of a server. On a slow connection that takes seconds, in which the button shows that it waits. */
  #goOn(): void {
    this.btnEnter.mark('busy', true)
    // closes the keyboard of a phone
    this.account.blur()
    openScene('server')
  }

  /** Signs in with the typed account. Only debug editions do: channels have their own login window. */
  #login(): void {
    if (!PfManger.isDebugPlat) return
    Pfconst.accountId = this.account.text.trim()
    if (Pfconst.accountId) PfManger.login()
    else showMessage('请输入账号')
  }
}
