// Calls that the room `platform` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The shell of a phone around the client. */
export const nativeManager = need('platform', {
  /** The client runs in such a shell. */
  isNative: (): boolean => false,
  /** ... of Android. */
  isNativeAndroid: (): boolean => false,
  /** ... of iOS. */
  isNativeIos: (): boolean => false,
  /** Sends it a command. */
  exec: (_command: { func: string }): void => {},
  /** Puts a text on the device's clipboard; false where there is no shell that could. */
  copyText: (_text: string): boolean => false,
})
