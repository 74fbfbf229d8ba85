import type { FileStore } from '../update/AssetsManager'
import { isSafeWebAddress } from './webAddress'

/** One command to the phone shell: its name and whatever it takes. */
export type NativeCommand = { func: string } & Record<string, unknown>

/**
 * The phone shell as the client sees it. A shell puts its own object on the page as `nativeShell`; a browser
 * has none, and the client starts from the page's address instead.
 */
interface Shell {
  readonly kind: 'android' | 'ios'
  exec(command: string): void
  notchHeight(): number
  statusBarDirection(): string
  isEmulator(): boolean
  /** The device's files, where the shell can bring itself up to date. */
  readonly files?: FileStore
}

declare global {
  var nativeShell: Shell | undefined
}

export class NativeManager {
  static #instance: NativeManager | undefined

  static getInstance(): NativeManager {
    NativeManager.#instance ??= new NativeManager()
    return NativeManager.#instance
  }

  /** Hands a command over and returns without waiting; answers arrive at `PfManger.registerNativeCall`. */
  exec(command: NativeCommand): void {
    globalThis.nativeShell?.exec(JSON.stringify(command))
  }

  static get isNativeAndroid(): boolean {
    return globalThis.nativeShell?.kind === 'android'
  }
  static get isNativeIos(): boolean {
    return globalThis.nativeShell?.kind === 'ios'
  }
  static get isNative(): boolean {
    return globalThis.nativeShell !== undefined
  }
  static get files(): FileStore | undefined {
    return globalThis.nativeShell?.files
  }
  /** Opens an address outside the game. */
  static openBrowser(address: string): void {
    if (isSafeWebAddress(address)) globalThis.open?.(address, '_blank', 'noopener')
  }
  /** Keeps the screen on. The system takes that back each time the game is out of sight. */
  static keepAwake(): void {
    // whole games of the tests have no page
    if (!globalThis.document) return
    NativeManager.#stayAwake()
    document.addEventListener('visibilitychange', NativeManager.#stayAwake)
  }
  static readonly #stayAwake = (): void => {
    if (!document.hidden) void navigator.wakeLock?.request('screen').catch(() => {})
  }
  static getNotchHeight(): number {
    return globalThis.nativeShell?.notchHeight() ?? 0
  }
  static getStatusBarDirection(): string {
    return globalThis.nativeShell?.statusBarDirection() ?? ''
  }
  static getIsEmulator(): boolean {
    return globalThis.nativeShell?.isEmulator() ?? false
  }
}
