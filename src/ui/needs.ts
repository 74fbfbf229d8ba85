import { need } from '../engine/needs'

export const platform = need('platform', {
  /** The client runs in the shell of a phone. */
  isNative: (): boolean => false,
  isAndroidNative: (): boolean => false,
  /** On one edition the shell's two landscape directions mean the opposite. */
  isRotationSwapped: (): boolean => false,
})

export const tasks = need('tasks', {
  /** The id of the current main task. */
  mainTaskId: (): string => '',
  stopAutoTask: (): void => {},
})
