import { LOCAL_CONST, SDK_COMMIT_USERINFO_NODE } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameUtils } from '../../core/GameUtils'
import { MyLog } from '../../core/MyLog'
import { SingleClass } from '../../core/SingleClass'
import { storage } from '../../engine/storage'
import { editions } from '../channel/editions'
import { NativeManager } from '../channel/NativeManager'
import { Pfconst } from '../channel/Pfconst'
import { PfManger } from '../channel/PfManger'
import { isSafeWebAddress } from '../channel/webAddress'
import { LoginManager } from '../login/LoginManager'
import { showMessage } from '../login/showMessage'
import { type FileStore, isSafeName, UPDATE_FOLDER } from './AssetsManager'
import { HotUpdate } from './HotUpdate'

type Json = Record<string, unknown>

/** Checks whether an installed client must be updated before the login, and starts the update. */
export class VersionManager extends SingleClass {
  static #isFinished = false
  /** The published client version for the chosen server, as a number: 10001 is 1.0.1. */
  static serverVersion = 1
  /** The folder on the web with all published versions. */
  static hotUpdateBaseUrl = ''
  /** The name of the newest version's folder. */
  static version_datatime = ''
  /** The whole address of the newest version's folder. */
  static remote_hot_dir = ''
  /** The manifest of the client as installers bring it, as JSON. */
  static firstVersion = ''
  /** The first numbers of the installed and of the newest version. */
  static localBigVersion = 0
  static remoteBigVersion = 0
  /** The path of the manifest that the last update has stored on the phone. */
  static projectManifestPath = ''
  /** The current or last check for an update. */
  static hotUpdate: HotUpdate | null = null

  /** False once the newest version turned out to be installed, or the phone's shell to have no access to files. */
  isOpenHotUpdate = true
  /** The setting with the folder of the version that was installed last. */
  readonly hotUpdateUrlCacheKey = 'hotUpdateUrlCache'

  get iosStoreUrl(): string {
    return editions.installers.ios
  }
  /** The address of the installer. It is filled twice, since the edition's id occurs twice in it. */
  get apkStoreUrl(): string {
    return Pfconst.parseUrl(Pfconst.parseUrl(editions.installers.android))
  }

  /**
   * Whether the check and the update are finished, successfully or not. Setting it to false begins a check, which is
   * reported to the channel.
   */
  static get isFinishUpdate(): boolean {
    return VersionManager.#isFinished
  }
  static set isFinishUpdate(isFinished: boolean) {
    VersionManager.#isFinished = isFinished
    if (isFinished) EventUtils.instance.emit(EventType.HOT_UPDATE_END)
    else PfManger.sendActionNode(SDK_COMMIT_USERINFO_NODE.ENTER_SCENE)
  }

  static checkHotUpdate(): void {
    // a part of the addresses from which updates are loaded
    if (NativeManager.isNativeAndroid) Pfconst.os = 'android'
    else Pfconst.os = NativeManager.isNativeIos ? 'ios' : ''
    const update = VersionManager.hotUpdate
    if (update?.isChecking || update?.isUpdating) {
      // asks again, since another message may have replaced the question
      if (update.needUpdate && !update.isUpdating) update.findNewVersion()
      return
    }
    if (VersionManager.isFinishUpdate) {
      EventUtils.instance.emit(EventType.HOT_UPDATE_END)
      return
    }
    LoginManager.instance.reqServerVersion(versions => {
      const published = Number((versions as Json | undefined)?.[Pfconst.svrIndex])
      if (published) VersionManager.serverVersion = published
      const known = Number(storage.get(LOCAL_CONST.SERVER_VERSION)) || 0
      // test editions look for an update each time
      if (VersionManager.serverVersion !== known || Pfconst.pid.includes('test')) {
        VersionManager.#findFolder()
        return
      }
      VersionManager.storeServerVersion()
      VersionManager.isFinishUpdate = true
    })
  }

  static #findFolder(): void {
    LoginManager.instance.reqNativeVersion(file => {
      const { url, filename } = (file || {}) as Json
      if (!file || !isSafeWebAddress(String(url)) || !isSafeName(String(filename))) {
        if (file) MyLog.error('the update has no safe address')
        VersionManager.isFinishUpdate = true
        return
      }
      VersionManager.hotUpdateBaseUrl = String(url)
      VersionManager.version_datatime = String(filename)
      VersionManager.startHotUpdate()
    })
  }

  static startHotUpdate(): void {
    const manager = VersionManager.getInstance()
    const { hotUpdateBaseUrl, version_datatime } = VersionManager
    manager.reSetHotUpdateUrl(`${hotUpdateBaseUrl}${version_datatime}/`, () => {
      if (!manager.isOpenHotUpdate) {
        VersionManager.isFinishUpdate = true
        return
      }
      VersionManager.hotUpdate = new HotUpdate(VersionManager)
      VersionManager.hotUpdate.init()
      manager.loadManifest()
    })
  }

  /** Sets the addresses in the stored manifest to the folder of the new version, unless it is installed already. */
  reSetHotUpdateUrl(folder: string, next: () => void): void {
    VersionManager.remote_hot_dir = folder
    const { files } = NativeManager
    const isApplied = storage.get(this.hotUpdateUrlCacheKey) === folder
    if (!files || isApplied) {
      // a shell without file access checks again at the next start
      if (isApplied) VersionManager.storeServerVersion()
      this.isOpenHotUpdate = false
      VersionManager.isFinishUpdate = true
      return
    }
    try {
      this.#prepare(files, folder)
    } catch (error) {
      // for example if the disk is full: the player continues with the installed version
      MyLog.error(error)
      VersionManager.isFinishUpdate = true
      return
    }
    next()
  }

  #prepare(files: FileStore, folder: string): void {
    const root = `${files.writablePath}${UPDATE_FOLDER}/`
    if (!files.exists(root)) files.makeFolder(root)
    const path = `${root}project.manifest`
    VersionManager.projectManifestPath = path
    const write = (manifest: Json) => files.write(path, new TextEncoder().encode(JSON.stringify(manifest)))
    if (files.exists(path)) {
      try {
        write({
          ...(JSON.parse(new TextDecoder().decode(files.read(path))) as Json),
          packageUrl: folder,
          remoteManifestUrl: `${folder}project.manifest`,
          remoteVersionUrl: `${folder}version.manifest`,
        })
      } catch {
        // a damaged manifest must not count: it is removed, or at least gets the lowest version
        try {
          files.remove(path)
        } catch {
          write({ version: '1.0.0' })
        }
      }
    }
  }

  loadManifest(): void {
    LoginManager.instance.reqManifeastInfo(file => {
      if (!file) {
        showMessage('版本信息获取失败！', () => GameUtils.reloadGame())
        return
      }
      const folder = `${VersionManager.hotUpdateBaseUrl}${VersionManager.version_datatime}`
      VersionManager.firstVersion = JSON.stringify({
        ...(file as Json),
        remoteManifestUrl: `${folder}/project.manifest`,
        remoteVersionUrl: `${folder}/version.manifest`,
      })
      VersionManager.hotUpdate?.checkUpdate()
    })
  }

  /** Stores the published version. Until that changes, the next starts look for no update. */
  static storeServerVersion(): void {
    storage.set(LOCAL_CONST.SERVER_VERSION, String(VersionManager.serverVersion))
  }
  /** Stores the folder of the installed version. */
  static storeFolder(): void {
    storage.set(VersionManager.getInstance().hotUpdateUrlCacheKey, VersionManager.remote_hot_dir)
  }
}
