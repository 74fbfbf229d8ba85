import { LOCAL_CONST } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameUtils } from '../../core/GameUtils'
import { MyLog } from '../../core/MyLog'
import { storage } from '../../engine/storage'
import { NativeManager } from '../channel/NativeManager'
import { showMessage } from '../login/showMessage'
import { AssetsManager, type Report, UPDATE_FOLDER, UpdateEvent } from './AssetsManager'
import { MEGABYTE } from './downloadSize'
import type { VersionManager } from './VersionManager'

const emit = EventUtils.instance.emit.bind(EventUtils.instance)
const reload = (): void => GameUtils.reloadGame()

/** An update of the installed client, from the check to the restart. */
export class HotUpdate {
  /** Gets the `VersionManager` as a value, since its file imports this one. */
  constructor(readonly versions: typeof VersionManager) {}

  /** Whether a new version can be downloaded. */
  needUpdate = false
  isUpdating = false
  isChecking = false
  storagePath = ''
  #manager: AssetsManager | null = null

  init(): void {
    this.versions.isFinishUpdate = false
    this.needUpdate = this.isUpdating = this.isChecking = false
    this.storagePath = (NativeManager.files?.writablePath ?? '/') + UPDATE_FOLDER
  }

  /** Checks for a new version, unless a check or an update is running. */
  checkUpdate(): void {
    const { files } = NativeManager
    if (this.isChecking || this.isUpdating || !files) return
    this.#manager ??= new AssetsManager(files, this.storagePath, this.versionCompareHandle)
    const manager = this.#manager
    if (!manager.localManifest) {
      manager.loadLocalManifest(this.versions.firstVersion)
      if (manager.localManifest && !storage.get(LOCAL_CONST.GAME_VERSION)) this.#storeVersion()
    }
    if (!manager.localManifest) {
      this.disposeUpdate()
      this.versions.isFinishUpdate = true
      return
    }
    manager.onEvent = report => this.checkCb(report)
    this.isChecking = true
    void manager.check()
  }

  /**
   * Stores the version that the login screen shows: the installed one, followed by the name of the newest one's folder,
   * like "1.0.0.1.0.1".
   */
  #storeVersion(): void {
    const version = this.#manager?.localManifest?.version
    if (!version) return
    storage.set(LOCAL_CONST.GAME_VERSION, `${version}.${this.versions.version_datatime}`)
    emit(EventType.HOT_REMOTE_VERSION)
  }

  /** Compares two versions; the result is negative if `b` is newer. Also notes their first numbers for `checkCb`. */
  versionCompareHandle = (a: string, b: string): number => {
    const [mine, theirs] = [a, b].map(version =>
      version.split('.').map(part => Number.parseInt(part, 10) || 0),
    )
    if (!mine || !theirs) return 0
    this.versions.localBigVersion = mine[0] ?? 0
    this.versions.remoteBigVersion = theirs[0] ?? 0
    for (const [i, part] of mine.entries()) {
      const difference = part - (theirs[i] ?? 0)
      if (difference) return difference
    }
    return theirs.length > mine.length ? -1 : 0
  }

  checkCb({ event, message = '', assetId = '', loadedBytes = 0, totalBytes = 0 }: Report): void {
    switch (event) {
      case UpdateEvent.noLocalManifest:
        this.failUpdate(1, message)
        break
      case UpdateEvent.manifestNotLoaded:
      case UpdateEvent.manifestNotParsed:
        this.failUpdate(2, message)
        break
      case UpdateEvent.alreadyUpToDate:
        this.alreadyUpToDate()
        break
      case UpdateEvent.newVersion:
        // a new major version can't be downloaded: it needs a new installer
        this.needUpdate = this.versions.localBigVersion >= this.versions.remoteBigVersion
        if (this.needUpdate) this.findNewVersion()
        else this.showPackUpdateDialog()
        break
      case UpdateEvent.progress:
        if (totalBytes > 0) emit(EventType.HOT_UPDATE_PROGRESS, loadedBytes, totalBytes)
        break
      case UpdateEvent.finished:
        this.finishUpdate()
        break
      case UpdateEvent.failed:
        this.failUpdate(3, message)
        break
      case UpdateEvent.fileFailed:
        this.#manager?.dropPartial(assetId)
        this.failUpdate(4, message)
    }
  }

  /** Asks the player whether to download the new version. */
  findNewVersion(): void {
    const size = Math.ceil((this.#manager?.totalBytes ?? 0) / MEGABYTE)
    showMessage(`发现新版本需要消耗${size}Mb, 立即体验`, () => this.startUpdate())
  }

  startUpdate(): void {
    if (this.isUpdating || !this.#manager) return
    this.isUpdating = true
    // shows the empty progress bar, for which any total will do
    emit(EventType.HOT_UPDATE_PROGRESS, 0, 100)
    void this.#manager.update()
  }

  /** Asks the player to install a new version of the app itself. The login ends here. */
  showPackUpdateDialog(): void {
    this.disposeUpdate()
    showMessage('有新的版本需要更新，下载后请先卸载，以前的版本，再安装！', () => this.jumpToApkUpate())
  }
  jumpToApkUpate(): void {
    const { apkStoreUrl, iosStoreUrl } = this.versions.getInstance()
    NativeManager.openBrowser(NativeManager.isNativeIos ? iosStoreUrl : apkStoreUrl)
  }

  alreadyUpToDate(): void {
    this.versions.storeServerVersion()
    this.versions.storeFolder()
    this.disposeUpdate()
    this.versions.isFinishUpdate = true
  }

  /** Makes the client use the new files. The login ends here: the player is asked to restart the game. */
  finishUpdate(): void {
    const manager = this.#manager
    const { files } = NativeManager
    if (!manager || !files) return
    // the client searches its files in the folders of the update first
    const updated = manager.searchPaths
    const isListed = files.searchPaths[0] === updated[0]
    const paths = isListed ? files.searchPaths : [...updated, ...files.searchPaths]
    this.#storeVersion()
    // for the phone's shell, which uses these folders from the next start on
    storage.set('HotUpdateSearchPaths', JSON.stringify(paths))
    this.versions.storeFolder()
    files.searchPaths = paths
    this.versions.storeServerVersion()
    showMessage('更新完成，重新启动后可体验最新版本', reload)
    this.disposeUpdate()
  }

  /**
   * Ends a failed update. `code` is shown to the player: 1 for the installed version, 2 for the new version's list of
   * files, 3 for the installation, 4 for a file. The player continues with the installed version, and the next start
   * tries again.
   */
  failUpdate(code: number, message: string): void {
    MyLog.error('update failed', code, message)
    this.disposeUpdate()
    this.versions.isFinishUpdate = true
    // a total of 0 hides the progress bar
    emit(EventType.HOT_UPDATE_PROGRESS, 0, 0)
    emit(EventType.HOT_FILE_UPDATE, message)
    showMessage(`更新失败(${code})`, reload)
  }

  disposeUpdate(): void {
    if (this.#manager) this.#manager.onEvent = null
    this.#manager = null
    this.isUpdating = this.needUpdate = this.isChecking = false
  }
}
