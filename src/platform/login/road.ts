// The scenes between the first picture and the world.
import { askAgain } from '../../core/loading/askAgain'
import { MyLog } from '../../core/MyLog'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { loop } from '../../engine/loop'
import { parts } from '../../engine/page/parts'
import { scenes } from '../../engine/page/scenes'
import { ComponentBase } from '../../ui/panels/UIBase'
import { say } from './say'
import { vista } from './vista'

type SceneName = 'splash' | 'enter' | 'server' | 'role' | 'main'

/** Tries until it succeeds; after a failure the player decides when to try again. */
export function insist(work: () => Promise<unknown>): Promise<void> {
  return new Promise(done => {
    const attempt = () =>
      work().then(
        () => done(),
        error => {
          MyLog.error(error)
          // that has its own question
          if (parts.isDamaged) return
          void askAgain('资源加载失败，请检查网络后重试', attempt, say)
        },
      )
    void attempt()
  })
}

/** Leaves for another scene. */
export function go(name: SceneName): void {
  void insist(() => scenes.load(name))
}

/** Root of a scene before the main one, which itself has to keep the clock and the timers going. */
export abstract class RoadScene extends ComponentBase {
  protected abstract readonly sceneName: SceneName

  override onLoad(): void {
    vista.look(this.sceneName)
  }

  override update(): void {
    ServerTimeUtils.onFrame(loop.passed)
    TimeManager.instance.onFrame(loop.passed)
  }
}
