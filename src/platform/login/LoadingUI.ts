import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { endWayIn } from '../../core/loading/ahead'
import { LoaderManager } from '../../core/loading/LoaderManager'
import { BeforLoadKey, MainBeforManager } from '../../core/loading/MainBeforManager'
import { NetAPI } from '../../core/net/NetAPI'
import { PoolManager } from '../../core/PoolManager'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { assets } from '../../engine/assets'
import { loop } from '../../engine/loop'
import { stage } from '../../engine/page/stage'
import { sound } from '../../engine/sound'
import { app } from '../../needs/app'
import { mapManager } from '../../needs/mapManager'
import { ComponentBase } from '../../ui/panels/UIBase'
import { arrival } from '../../world/arrival'
import { loadOrder } from '../../world/loadOrder'
import { LoginManager } from './LoginManager'
import { retryUntilDone } from './loginScenes'
import { vista } from './vista'

/** What must be loaded before the player can enter the world. */
const stages = [
  BeforLoadKey.loaderConfig,
  BeforLoadKey.loaderShader,
  BeforLoadKey.loaderPool,
  BeforLoadKey.loaderBin,
]

/** Ms after which the world appears even if the pictures of the player's clothes aren't loaded yet. */
const PATIENCE = 3000

/** Lets music use the connection once the figures near the player are loaded. Until then, generated music plays. */
function loadMusicLast(): void {
  void assets.turns.take({ rank: () => loadOrder.scenery }, async () => {
    sound.usesOnlyCache = false
  })
}

/** Shows the world as soon as the player's figure is complete. */
function showWorld(): void {
  const end = ServerTimeUtils.clientRealTime + PATIENCE
  const updateCover = () => {
    const isReady = GameAPI.self?.isDressed ?? true
    stage.isMapCovered = !isReady && ServerTimeUtils.clientRealTime < end
  }
  updateCover()
  const stop = loop.onAfterDraw(() => {
    // one more frame is drawn under the cover, since the first one takes the longest
    if (stage.isMapCovered) return updateCover()
    stop()
    endWayIn()
    vista.end()
    arrival.end()
    loadMusicLast()
  })
}

/** The loading screen before the world. It enters the world when everything is loaded. */
export default class LoadingUI extends ComponentBase {
  static override readonly className: string = 'LoadingUI'

  readonly progressBar = this.progress('progressBar')
  readonly bgSprite = this.child('bgSprite')
  readonly popAlert = this.child('popAlert')
  readonly txtAlert = this.label('popAlert/box/txtAlert')
  /** Seconds since the progress bar last started, and how many it takes to fill. */
  curTime = 0
  curMaxTime = 1
  /** Everything that the world needs is loaded. */
  #isReady = false
  /** The connection is broken, and the client is reconnecting. */
  #isReconnecting = false

  override onLoad(): void {
    vista.showFrom('main')
    arrival.begin()
    this.#newRun()
    this.click('txtReset', () => this.onClickRefresh())
    this.click('popAlert/box/btnSure', () => this.onClickRefresh())
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.SHOW_LOADING_ALERT, this.showLoadingAlert, this)
    events.addEvent(EventType.LINE_MENDING, isMending => {
      this.#isReconnecting = isMending
      if (this.#isReady) this.#enter()
    })
    // no listener of this component, since the screen is closed before the first map is loaded
    EventUtils.instance.once(EventType.MAP_LOADED, showWorld)
    DataManager.loadConfig(() =>
      LoaderManager.loadBinConfig(() => {
        // no files belong to this stage
        MainBeforManager.setKey(BeforLoadKey.loaderShader)
        // prepares the graphics card while the object pools are filled
        const map = retryUntilDone(app.openMap)
        PoolManager.getInstance().initPool(() => {
          MainBeforManager.setKey(BeforLoadKey.loaderPool)
          void map.then(() => this.isValid && this.login())
        })
      }),
    )
  }

  override start(): void {
    this.bgSprite.width = GameAPI.UIRealyWidth
    this.bgSprite.height = GameAPI.UIRealyHeight
  }

  login(): void {
    NetAPI.getInstance().checkConnection()
    this.#isReady = stages.every(MainBeforManager.getKey)
    if (this.#isReady) this.#enter()
  }

  /** Sends the request to enter the world, again after a reconnection if there was no answer. */
  #enter(): void {
    if (!this.#isReconnecting && !mapManager.curMapId()) LoginManager.instance.login()
  }

  #newRun(): void {
    this.curTime = 0
    this.curMaxTime = 0.2 + Math.random() * 1.8
  }

  /** Fills the progress bar again and again: it only shows activity, since the remaining time is unknown. */
  override update(dt: number): void {
    this.curTime += dt
    this.progressBar.value = Math.min(this.curTime / this.curMaxTime, 1)
    if (this.curTime > this.curMaxTime) this.#newRun()
  }

  showLoadingAlert(text: string): void {
    this.txtAlert.text = text
    this.popAlert.active = true
  }

  onClickRefresh(): void {
    GameUtils.reloadGame()
  }
}
