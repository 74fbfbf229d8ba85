import { popManager as questions } from '../core/needs.commands'
import { msgManager, popManager } from '../core/needs.handlers'
import { uiManager } from '../core/needs.keys'
import { clientInit, clientReady } from '../core/needs.start'
import { PoolManager, PoolType } from '../core/PoolManager'
import { fill } from '../engine/needs'
import { FlyNumComp } from './FlyNumComp'
import { MsgManager } from './MsgManager'
import { PopManager, type PopParam } from './PopManager'
import { UIManager } from './UIManager'

PoolManager.define(PoolType.FlyNumComp, FlyNumComp.make)

fill(msgManager, {
  showErrorByCode: MsgManager.showErrorByCode,
  showError: MsgManager.showError,
  showMsg: MsgManager.showMsg,
})
fill(questions, {
  openPop: (text, sure, cancel, options) => PopManager.openPop(text, sure, cancel, options as PopParam),
})
fill(popManager, {
  offerReload: PopManager.offerReload,
  tell: text => PopManager.openPop(text, () => {}, null, { buttonNum: 1 }),
  openCangYueDao: PopManager.openCangYueDao,
  showPetGet: PopManager.showPetGet,
})
fill(uiManager, { closeEscPanel: () => UIManager.instance?.closeEscPanel() })
fill(clientInit, { PopManager: PopManager.resetNoTip })
fill(clientReady, {
  UIManager: () => {
    UIManager.instance?.showRedWelcome()
    UIManager.instance?.showGuaJiShouYi()
  },
})
