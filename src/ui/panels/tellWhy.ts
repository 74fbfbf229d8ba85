import { MsgType } from '../../config/enums'
import { isOutdated } from '../../engine/page/outdated'
import { msgManager } from '../../needs/msgManager'
import { popManager } from '../../needs/popManager'

/** A window or a page of one didn't come, though the player has pressed for it. */
export async function tellWhy(): Promise<void> {
  if (await isOutdated()) popManager.offerReload('游戏已更新，重新进入后继续')
  else msgManager.showMsg('加载失败，请检查网络后重试', MsgType.MOUSE_POS)
}
