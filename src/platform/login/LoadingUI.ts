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
import { loop } from '../../engine/loop'
import { stage } from '../../engine/page/stage'
import { sound } from '../../engine/sound'
import { app } from '../../needs/app'
import { mapManager } from '../../needs/mapManager'
import { ComponentBase } from '../../ui/panels/UIBase'
import { turns } from '../../world/figures/turns'
import { LoginManager } from './LoginManager'
import { insist } from './road'
import { vista } from './vista'

const stages = [
  BeforLoadKey.loaderConfig,
  BeforLoadKey.loaderShader,
  BeforLoadKey.loaderPool,
  BeforLoadKey.loaderBin,
]

/** How long the world waits for that at most, in ms. */
const PATIENCE = 3000

/** The world appears with the player in it, whose clothes may still be on their way. */
function welcome(): void {
  const end = ServerTimeUtils.clientRealTime + PATIENCE
  const look = () => {
    const isReady = GameAPI.self?.isDressed ?? true
    stage.isMapCovered = !isReady && ServerTimeUtils.clientRealTime < end
  }
  look()
  const stop = loop.onAfterDraw(() => {
    // the first picture takes the longest, and is drawn when the land before it begins to fade
    if (stage.isMapCovered) return look()
    stop()
    endWayIn()
    vista.end()
    turns.go()
    sound.isSparing = false
  })
}

/** Stands before the world while what the world needs is loaded, and then asks to be let in. */
export default class LoadingUI extends ComponentBase {
  static override readonly className: string = 'LoadingUI'

  readonly progressBar = this.progress('progressBar')
  readonly bgSprite = this.child('bgSprite')
  readonly popAlert = this.child('popAlert')
  readonly txtAlert = this.label('popAlert/box/txtAlert')
  /** Seconds into the bar's present run, and how many it takes. */
  curTime = 0
  curMaxTime = 1
  /** All that the world needs is there. */
  #isReady = false
  /** The line broke on the way, and isn't back yet. */
  #isMending = false

  override onLoad(): void {
    vista.look('main')
    turns.hold()
    this.#newRun()
    this.click('txtReset', () => this.onClickRefresh())
    this.click('popAlert/box/btnSure', () => this.onClickRefresh())
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.SHOW_LOADING_ALERT, this.showLoadingAlert, this)
    events.addEvent(EventType.LINE_MENDING, isMending => {
      this.#isMending = isMending
      if (this.#isReady) this.#enter()
    })
    // it outlives this screen: what comes next is black until the first map is there
    EventUtils.instance.once(EventType.MAP_LOADED, welcome)
    DataManager.loadConfig(() =>
      LoaderManager.loadBinConfig(() => {
        MainBeforManager.setKey(BeforLoadKey.loaderShader)
        // the graphics card wakes up while the pools fill
        const map = insist(app.openMap)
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

  /** Asks to be let in, once more if the line broke before the answer. */
  #enter(): void {
    if (!this.#isMending && !mapManager.curMapId()) LoginManager.instance.login()
  }

  #newRun(): void {
    this.curTime = 0
    this.curMaxTime = 0.2 + Math.random() * 1.8
  }

  /** The bar only shows that something goes on; how much is left nobody knows. */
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
