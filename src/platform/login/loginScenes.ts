// The scenes before the world: splash screen, login, choice of a server and of a character.
import { askAgain } from '../../core/loading/askAgain'
import { MyLog } from '../../core/MyLog'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { loop } from '../../engine/loop'
import { parts } from '../../engine/page/parts'
import { scenes } from '../../engine/page/scenes'
import { ComponentBase } from '../../ui/panels/UIBase'
import { showMessage } from './showMessage'
import { vista } from './vista'

type SceneName = 'splash' | 'enter' | 'server' | 'role' | 'main'

/** Repeats work until it succeeds. After each failure the player is asked to try again. */
export function retryUntilDone(work: () => Promise<unknown>): Promise<void> {
  return new Promise(done => {
    const attempt = () =>
      work().then(
        () => done(),
        error => {
          MyLog.error(error)
          // damaged files have their own message
          if (parts.isDamaged) return
          void askAgain('资源加载失败，请检查网络后重试', attempt, showMessage)
        },
      )
    void attempt()
  })
}

/** Changes to another scene. */
export function openScene(name: SceneName): void {
  void retryUntilDone(() => scenes.load(name))
}

/** Base class of the scenes before the world. It runs the clock and the timers, which later the main scene does. */
export abstract class LoginScene extends ComponentBase {
  protected abstract readonly sceneName: SceneName

  override onLoad(): void {
    vista.showFrom(this.sceneName)
  }

  override update(): void {
    ServerTimeUtils.onFrame(loop.passed)
    TimeManager.instance.onFrame(loop.passed)
  }
}
