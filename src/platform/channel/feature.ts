// Connects the platform layer (edition, channel and phone shell) with the rest of the client.
import { feature } from '../../core/feature'
import { RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { fill } from '../../engine/needs'
import { images } from '../../engine/page/pictures'
import { bmobUtils } from '../../needs/bmobUtils'
import { nativeManager } from '../../needs/nativeManager'
import { pfconst } from '../../needs/pfconst'
import { pfManger } from '../../needs/pfManger'
import { LoginManager } from '../login/LoginManager'
import { BmobUtils } from './BmobUtils'
import { editions, hasSwitch, rowOf } from './editions'
import { NativeManager } from './NativeManager'
import { Pfconst } from './Pfconst'
import { PfManger } from './PfManger'

function systemName(): string {
  if (NativeManager.isNativeAndroid) return 'ANDROID'
  return NativeManager.isNativeIos ? 'IOS' : 'BROWSER'
}

export default feature({
  fills: [
    fill(pfManger, {
      isDebugPlat: () => PfManger.isDebugPlat,
      isDrovan: () => PfManger.isDrovan,
      isTestRoot: () => PfManger.isTestRoot,
      isRotationSwapped: () => hasSwitch('statusBarReversed', Pfconst.pid),
      sendActionNode: moment => PfManger.sendActionNode(moment),
    }),
    fill(nativeManager, {
      isNative: () => NativeManager.isNative,
      isNativeAndroid: () => NativeManager.isNativeAndroid,
      isNativeIos: () => NativeManager.isNativeIos,
      exec: command => NativeManager.getInstance().exec(command),
      copyText: text => {
        if (NativeManager.isNative) NativeManager.getInstance().exec({ func: 'copyText', text })
        return NativeManager.isNative
      },
    }),
    fill(bmobUtils, { reportError: error => BmobUtils.getInstance().reportError(error) }),
    fill(pfconst, {
      pid: () => Pfconst.pid,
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
    }),
    () => {
      images.isOffered = address => {
        const folders = rowOf(editions.imageFolders, Pfconst.pid)
        const { root } = RemoveLoadUtils
        const isRemote = address.startsWith(root)
        // only editions with a list lack some of the remote images
        if (!folders || !isRemote) return true
        return folders.some(name => address.startsWith(`${root}${name}/`))
      }
    },
  ],
  /** Adds the chosen server to the account's history. */
  loggedIn() {
    if (!PfManger.isDebugPlat) LoginManager.instance.reqSaveHistory(Pfconst.svrIndex)
  },
  /** Keeps the screen on, since automatic hunting needs no touch for a long time. */
  entered: () => NativeManager.keepAwake(),
})
