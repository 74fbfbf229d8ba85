import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { LoaderManager } from '../../core/loading/LoaderManager'
import { BeforLoadKey, MainBeforManager } from '../../core/loading/MainBeforManager'
import { NetAPI } from '../../core/net/NetAPI'
import { PoolManager } from '../../core/PoolManager'
import { TimeManager } from '../../core/TimeManager'
import { sound } from '../../engine/sound'
import { app } from '../../needs/app'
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

/** Seconds between two looks into the world, and how often one looks at most. */
const GLANCE = 0.1
const GLANCES = 30

/** The world appears with the player in it, whose clothes may still be on their way. */
function welcome(): void {
  let glances = 0
  const timer = TimeManager.doLoop(() => {
    if (GameAPI.self && !GameAPI.self.isDressed && ++glances < GLANCES) return
    TimeManager.clearTimer(timer)
    vista.end()
    turns.go()
    sound.isSparing = false
  }, GLANCE)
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

  override onLoad(): void {
    vista.look('main')
    turns.hold()
    this.#newRun()
    this.click('txtReset', () => this.onClickRefresh())
    this.click('popAlert/box/btnSure', () => this.onClickRefresh())
    EventProxy.create(this.node).addEvent(EventType.SHOW_LOADING_ALERT, this.showLoadingAlert, this)
    // it outlives this screen: what comes next is black until the first map is there
    EventUtils.instance.once(EventType.MAP_LOADED, welcome)
    DataManager.loadConfig(() =>
      LoaderManager.loadBinConfig(() => {
        MainBeforManager.setKey(BeforLoadKey.loaderShader)
        PoolManager.getInstance().initPool(() => {
          MainBeforManager.setKey(BeforLoadKey.loaderPool)
          void insist(app.openMap).then(() => this.isValid && this.login())
        })
      }),
    )
  }

  override start(): void {
    this.bgSprite.width = GameAPI.UIRealyWidth
    this.bgSprite.height = GameAPI.UIRealyHeight
  }

  login(): void {
    NetAPI.getInstance().expectLine()
    if (stages.every(MainBeforManager.getKey)) LoginManager.instance.login()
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
