import { MsgType } from '../../config/enums'
import { isOutdated } from '../../engine/page/outdated'
import { app } from '../../needs/app'
import { msgManager } from '../../needs/msgManager'
import { popManager } from '../../needs/popManager'

/** Tells the player why a requested window or page couldn't be loaded. */
export async function explainFailure(): Promise<void> {
  if (!(await isOutdated())) {
    msgManager.showMsg('加载失败，请检查网络后重试', MsgType.MOUSE_POS)
    return
  }
  app.leadBack()
  popManager.offerReload('游戏已更新，重新进入后继续')
}
