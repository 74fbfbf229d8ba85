import { DataManager } from '../../config/DataManager'
import { DisconnectCase } from '../../config/enums'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { farewell } from '../../core/net/farewell'
import { NetAPI } from '../../core/net/NetAPI'
import { TimeManager } from '../../core/TimeManager'
import { hasSwitch } from '../channel/editions'
import { Pfconst } from '../channel/Pfconst'
import { CreateRole } from './CreateRole'
import { LoginScene, openScene } from './loginScenes'
import { showMessage } from './showMessage'

/** Seconds for which the doors open, or the edition's logo is shown. */
const DOORS = 1.1
const LOGO = 1.5

/** The scene in which the player chooses or creates a character. */
export default class RoleSence extends LoginScene {
  static override readonly className: string = 'RoleSence'

  protected readonly sceneName = 'role'
  readonly createRole = this.part('CreateRole', CreateRole)
  readonly imgLogo = this.sprite('imgLogo')
  readonly doors = this.child('doors')

  override onLoad(): void {
    super.onLoad()
    AudioManager.init()
    AudioManager.playSound(SoundName.open_door)
    EventProxy.create(this.node).addEvent(EventType.SOCKET_CONNECT_ERROR, (reason: DisconnectCase) => {
      // for this reason the player has already seen a message, and has given up
      if (reason === DisconnectCase.netDisconnect) openScene('server')
      else showMessage(farewell(reason), () => openScene('server'))
    })
  }

  override start(): void {
    NetAPI.getInstance().checkConnection()
  }

  override onEnable(): void {
    this.showCreate()
    if (hasSwitch('roleLogo', Pfconst.pid)) void this.#showLogo()
    else {
      this.doors.active = true
      this.#showRoleAfter(DOORS)
    }
  }

  override onDestroy(): void {
    AudioManager.stopAudio()
  }

  #showRoleAfter(seconds: number): void {
    const timer = TimeManager.doOnce(() => this.showRole(), seconds)
    this.own(() => TimeManager.clearTimer(timer))
  }

  async #showLogo(): Promise<void> {
    const image = await this.imgLogo.load(
      RemoveLoadUtils.getImgUrl(`images/logo/${encodeURIComponent(Pfconst.pid)}.png`),
    )
    if (!image || !this.isValid) return
    this.imgLogo.node.active = true
    this.#showRoleAfter(LOGO)
  }

  showCreate(): void {
    DataManager.loadNameZip(() => {
      if (!this.isValid) return
      this.createRole.node.active = true
      this.createRole.refresh()
    })
  }

  /** Removes the doors and the logo. */
  showRole(): void {
    this.imgLogo.node.active = false
    this.doors.active = false
    AudioManager.playMusic(SoundName.selectrole)
  }
}
