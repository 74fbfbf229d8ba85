import { DataManager } from '../../config/DataManager'
import { DisconnectCase, LOCAL_CONST, SDK_COMMIT_USERINFO_NODE } from '../../config/enums'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { LoaderManager } from '../../core/loading/LoaderManager'
import { BeforLoadKey, MainBeforManager } from '../../core/loading/MainBeforManager'
import { farewell } from '../../core/net/farewell'
import { NetAPI } from '../../core/net/NetAPI'
import { NetManager } from '../../core/net/NetManager'
import { stage } from '../../engine/page/stage'
import { storage } from '../../engine/storage'
import { app } from '../../needs/app'
import { ComponentBase } from '../../ui/panels/UIBase'
import { editions, hasSwitch, rowOf, type ZoneServer } from '../channel/editions'
import { NativeManager } from '../channel/NativeManager'
import { Pfconst } from '../channel/Pfconst'
import { PfManger } from '../channel/PfManger'
import { PfUtils } from '../channel/PfUtils'
import { VersionManager } from '../update/VersionManager'
import { onEscape } from './escape'
import { LoginManager } from './LoginManager'
import { openScene, retryUntilDone } from './loginScenes'
import { NoticeBoard } from './NoticeBoard'
import { pressOnEnter } from './returnKey'
import { ServerList } from './ServerList'
import { ServerManager } from './ServerManager'
import { serverState } from './serverState'
import { showMessage } from './showMessage'
import { testAddress } from './testAddress'

/** The ids of the user agreement and the privacy policy, which follow `agreementUrl`. */
const [USER_AGREEMENT, PRIVACY_POLICY] = [1, 1015]

const link = (text: string, url: string): string =>
  HtmlUtils.addClick(url, HtmlUtils.addUnderline(HtmlUtils.setColor(text, '#8fe0c8')))

/** The screen with the chosen server, the notices and the button to enter. */
export class ServerView extends ComponentBase {
  static override readonly className: string = 'ServerView'

  readonly txtServerName = this.label('btnServer/txtServerName')
  readonly imgState = this.label('btnServer/imgState')
  readonly btnEnter = this.button('btnEnter')
  readonly btnBack = this.child('btnBack')
  readonly txtGameVersion = this.label('txtGameVersion')
  /** The legal notice (资质). */
  readonly txtZiZhi = this.rich('txtZiZhi')
  readonly consent = this.child('consent')
  /** The box by which the player accepts the agreement (协议). */
  readonly btnXieYi = this.toggle('consent/btnXieYi')
  readonly nodeServerList = this.part('nodeServerList', ServerList)
  readonly nodeNotice = this.part('nodeNotice', NoticeBoard)
  /** The notice about the suitable age (适龄). */
  readonly nodeShiLing = this.child('nodeShiLing')

  /** The client is entering the server. It ends when an error is shown, so that the player can try again. */
  #isEntering = false
  /** Identifies the current attempt to enter. Choosing another server ends it. */
  #attempt: symbol | null = null

  override onLoad(): void {
    const { isDebugPlat } = PfManger
    this.btnBack.active = isDebugPlat
    this.click('btnEnter', () => this.#enter())
    this.click('btnBack', () => this.#back())
    this.click('btnServer', () => this.nodeServerList.open())
    this.click('btnGongGao', () => this.nodeNotice.open())
    // the button for repairing the game (游戏修复) only shows this message
    this.click('btnXiuFu', () => showMessage('已是最新版本'))
    this.click('btnSlts', () => this.#showAges(true))
    this.click('nodeShiLing/nodeShiLingClose', () => this.#showAges(false))
    this.own(onEscape(this.nodeShiLing, () => this.#showAges(false)))
    this.own(pressOnEnter(this.btnEnter.node))
    this.nodeServerList.onChoose = server => this.#choose(server)

    const events = EventProxy.create(this.node)
    events.addEvent(EventType.SERVER_SELECT, () => this.#showServer())
    events.addEvent(EventType.LOGIN_GET_ROLE_SUCC, () => {
      MainBeforManager.setKey(BeforLoadKey.loginGetRole)
      this.#openRolesWhenReady()
    })
    events.addEvent(EventType.LOAD_EFFECT_SUCCESS, () => {
      this.#openRolesWhenReady()
      // loads the tables for the world while the list of characters is still on its way
      DataManager.loadConfig(() => LoaderManager.loadBinConfig(() => {}))
    })
    events.addEvent(EventType.HOT_UPDATE_END, () => this.#connect())
    events.addEvent(EventType.HOT_REMOTE_VERSION, () => this.#showVersion())
    events.addEvent(EventType.MAIN_BEFOR_ERR, () => this.#setEntering(false))
    events.addEvent(EventType.SOCKET_CONNECT_ERROR, reason => {
      this.#setEntering(false)
      // for this reason the player has already seen a message, and has given up
      if (reason !== DisconnectCase.netDisconnect) showMessage(farewell(reason))
    })

    // closes the old connection if the player has returned from the choice of characters
    this.#giveUp()
    AudioManager.init()
    AudioManager.playMusic(SoundName.login)
    this.#showVersion()
    this.#showTerms()
    ServerManager.getInstance().getDefaultServer()
  }

  override start(): void {
    GameAPI.UIRealyWidth = stage.width
    GameAPI.UIRealyHeight = stage.height
    PfManger.sendActionNode(SDK_COMMIT_USERINFO_NODE.SERVER_SCENE)
    this.nodeNotice.offer()
  }

  override onDestroy(): void {
    AudioManager.stopAudio()
  }

  // ---- display ----

  #showServer(): void {
    const server = ServerManager.getInstance().lastServerData
    const { label, state, isNewest } = serverState(server)
    const name = Pfconst.serverName || (Pfconst.svrIndex >= 0 ? `${Pfconst.svrIndex}服` : '')
    this.txtServerName.text = isNewest ? `${name}(刚开一秒)` : name
    this.imgState.text = label
    this.imgState.style('--state', state)
    // installed clients check for an update first
    if (Pfconst.ip && !NativeManager.isNative) LoaderManager.expectBundles()
  }

  #showVersion(): void {
    const version = storage.get(LOCAL_CONST.GAME_VERSION)
    if (version) this.txtGameVersion.text = `版本 ${version}`
  }

  #showTerms(): void {
    const { pid, hotupPid } = Pfconst
    const { qualifications, advice, agreementUrl } = editions
    this.txtZiZhi.text = rowOf(qualifications, hotupPid) ?? rowOf(qualifications, pid) ?? ''
    this.rich('txtZiZhiRich', openPage).text = advice
    this.consent.active = hasSwitch('privacyConsent', pid)
    this.btnXieYi.isChecked = PfUtils.bAgreeXieYi
    this.rich('consent/txtXieYi', openPage).text =
      `我已阅读并同意${link('用户协议', `${agreementUrl}?id=${USER_AGREEMENT}`)}和` +
      link('隐私政策', `${agreementUrl}?id=${PRIVACY_POLICY}`)
  }

  /** Shows or hides the notice about the age from which the game is suitable. */
  #showAges(open: boolean): void {
    this.nodeShiLing.active = open
  }

  // ---- entering ----

  #choose(server: ZoneServer): void {
    this.#giveUp()
    ConfigAPI.roleList = null
    ServerManager.getInstance().lastServerData = server
    this.#showServer()
  }

  /** Ends the attempt to enter, and closes the connection. */
  #giveUp(): void {
    // without a connection, `NetAPI` may not be loaded completely
    if (NetManager.instance.getCurSocket()) NetAPI.getInstance().disconnect()
    this.#attempt = null
    this.#setEntering(false)
  }

  #back(): void {
    this.#giveUp()
    Pfconst.accountId = ''
    openScene('enter')
  }

  #enter(): void {
    if (this.#isEntering) return
    if (this.consent.active && !this.btnXieYi.isChecked) {
      showMessage('请先同意隐私协议!')
      return
    }
    PfUtils.bAgreeXieYi = true
    AudioManager.playClick()
    // the lists of debug editions can be outdated, so there only the server decides
    const isClosed = Pfconst.serverStatus === 0 && !Pfconst.isWhite && !PfManger.isDebugPlat
    if (Pfconst.ip && isClosed) showMessage('服务器维护中...')
    const isLetIn = PfManger.isDebugPlat || LoginManager.instance.isSignedIn
    if (!Pfconst.ip || !isLetIn || isClosed) {
      // signs in again: the login service names an open server, or the reason why it doesn't accept the account
      ServerManager.getInstance().getDefaultServer()
      return
    }
    Pfconst.ip = testAddress() ?? Pfconst.ip
    this.#attempt = Symbol()
    this.#setEntering(true)
    if (NativeManager.isNative) VersionManager.checkHotUpdate()
    else this.#connect()
  }

  #setEntering(on: boolean): void {
    this.#isEntering = on
    this.btnEnter.mark('busy', on)
  }

  #connect(): void {
    const attempt = this.#attempt
    if (!attempt) return
    MainBeforManager.delKey(BeforLoadKey.loginGetRole)
    void retryUntilDone(app.loadRooms).then(() => {
      if (!this.isValid || attempt !== this.#attempt) return
      LoginManager.instance.connect(Pfconst.ip)
      LoaderManager.initBundle(() => LoaderManager.loadEffect())
    })
  }

  /** Opens the scene with the characters when both the list and the effects are loaded. */
  #openRolesWhenReady(): void {
    const { getKey } = MainBeforManager
    if (getKey(BeforLoadKey.loginGetRole) && getKey(BeforLoadKey.loaderEffect)) openScene('role')
  }
}

/** Opens the web page of a link. The parameter is the address, as plain text or as JSON. */
function openPage(parameter: string): void {
  const url = parameter.startsWith('"') ? String(JSON.parse(parameter)) : parameter
  EventUtils.instance.emit(EventType.OPEN_FULL_WEBVIEW, { url })
}
