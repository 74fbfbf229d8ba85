import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { FullWebView } from '../channel/FullWebView'
import { HotUpdateView } from '../update/HotUpdateView'
import { LoginScene } from './loginScenes'
import { ServerView } from './ServerView'

/** The scene in which the player chooses a server. */
export default class ServerSence extends LoginScene {
  static override readonly className: string = 'ServerSence'

  protected readonly sceneName = 'server'
  readonly view = this.part('ServerView', ServerView)
  readonly hotUpComp = this.part('hotUpComp', HotUpdateView)
  readonly webView = this.part('webView', FullWebView)

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.HOT_UPDATE_PROGRESS, (loaded, total) => this.hotUpComp.show(loaded, total))
    events.addEvent(EventType.OPEN_FULL_WEBVIEW, ({ url }) => this.webView.showWeb(url))
  }
}
