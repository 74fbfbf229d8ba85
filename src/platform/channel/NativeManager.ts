import type { FileStore } from '../update/AssetsManager'
import { isSafeWebAddress } from './webAddress'

/** A command for the phone shell, with its parameters. */
export type NativeCommand = { func: string } & Record<string, unknown>

/**
 * The phone shell: the native app around the page. It provides the global object `nativeShell`. In a browser there is
 * none, and the client reads its parameters from the page's address.
 */
interface Shell {
  readonly kind: 'android' | 'ios'
  exec(command: string): void
  notchHeight(): number
  statusBarDirection(): string
  isEmulator(): boolean
  /** The device's files, if the shell supports updates. */
  readonly files?: FileStore
}

declare global {
  var nativeShell: Shell | undefined
}

/** Access to the phone shell and the device. In a browser, commands do nothing, and questions have neutral answers. */
export class NativeManager {
  static #instance: NativeManager | undefined

  static getInstance(): NativeManager {
    NativeManager.#instance ??= new NativeManager()
    return NativeManager.#instance
  }

  /** Sends a command to the shell. Answers arrive at `PfManger.registerNativeCall`. */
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
  /** Keeps the screen on. The system cancels this whenever the page is hidden, so it is requested again. */
  static keepAwake(): void {
    // some tests run the game without a page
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
