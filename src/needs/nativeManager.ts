// Calls that the room `platform` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The native app around the client, on phones that have one. */
export const nativeManager = need('platform', {
  /** Whether the client runs in a native app. */
  isNative: (): boolean => false,
  /** Whether it runs in an Android app. */
  isNativeAndroid: (): boolean => false,
  /** Whether it runs in an iOS app. */
  isNativeIos: (): boolean => false,
  /** Sends a command to the app. */
  exec: (_command: { func: string }): void => {},
  /** Copies a text to the device's clipboard; false if there is no app that could. */
  copyText: (_text: string): boolean => false,
})
