import { need } from '../engine/needs'

/** The phone shell and the channel kit. */
export const platform = need('platform', {
  /** Puts a text on the device's clipboard through the shell; false where the page does it itself. */
  copyText: (_text: string): boolean => false,
})
