import { bmobUtils, nativeManager, pfconst } from '../core/needs'
import { platform } from '../core/needs.handlers'
import { RemoveLoadUtils } from '../core/RemoveLoadUtils'
import { fill } from '../engine/needs'
import { images } from '../engine/page/pictures'
import { platform as shell } from '../ui/needs'
import { BmobUtils } from './BmobUtils'
import { editions, hasSwitch, rowOf } from './editions'
import { LoginManager } from './LoginManager'
import { NativeManager } from './NativeManager'
import { Pfconst } from './Pfconst'
import { PfManger } from './PfManger'

const systemName = (): string =>
  NativeManager.isNativeAndroid ? 'ANDROID' : NativeManager.isNativeIos ? 'IOS' : 'BROWSER'

fill(platform, {
  login: () => ({
    accountId: Pfconst.accountId,
    code: Pfconst.code,
    serverId: Pfconst.serverId,
    pid: Pfconst.pid,
    channel: Pfconst.channel,
    svrIndex: Pfconst.svrIndex,
    ip: Pfconst.ip,
    os: systemName(),
  }),
  isDebugPlat: () => PfManger.isDebugPlat,
  isNative: () => NativeManager.isNative,
  reqSaveHistory: () => LoginManager.instance.reqSaveHistory(Pfconst.svrIndex),
})

fill(nativeManager, {
  isNativeAndroid: () => NativeManager.isNativeAndroid,
  isNativeIos: () => NativeManager.isNativeIos,
  exec: command => NativeManager.getInstance().exec(command),
  copyText: text => {
    if (NativeManager.isNative) NativeManager.getInstance().exec({ func: 'copyText', text })
    return NativeManager.isNative
  },
})

fill(bmobUtils, { reportError: error => BmobUtils.getInstance().reportError(error) })

fill(pfconst, {
  pid: () => Pfconst.pid,
  cdnUrl: () => Pfconst.cndUrl,
  bundles: () => {
    const backVersion = LoginManager.instance.serverVersionData?.[Pfconst.svrIndex]
    return {
      url: Pfconst.bundleUrl,
      modelUrl: NativeManager.isNative ? Pfconst.bundleModelUrl : '',
      fixedVersion: Pfconst.bundleVer,
      svrIndex: Pfconst.svrIndex,
      ...(backVersion === undefined ? {} : { backVersion }),
    }
  },
})

fill(shell, {
  isNative: () => NativeManager.isNative,
  isAndroidNative: () => NativeManager.isNativeAndroid,
  isRotationSwapped: () => hasSwitch('statusBarReversed', Pfconst.pid),
})

images.isOffered = address => {
  const folders = rowOf(editions.imageFolders, Pfconst.pid)
  const { root } = RemoveLoadUtils
  return !folders || !address.startsWith(root) || folders.some(name => address.startsWith(`${root}${name}/`))
}
