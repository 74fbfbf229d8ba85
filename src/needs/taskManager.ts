import { need } from '../engine/needs'

export const taskManager = need('tasks', {
  /** The player has come to the townsperson: its task, or what it offers. */
  checkNpcTask: (_npcId: string, _extra?: unknown): void => {},
  /** The sign over a townsperson who has something to tell or to give. */
  npcMark: (_npcId: string): string => '',
  /** Goes on with the main task, if that runs by itself. */
  beginAutoMainTask: (): void => {},
  /** Whether the main task may go on by itself. */
  setAutoStatus: (_on: boolean): void => {},
  /** The id of the current main task. */
  mainTaskId: (): string => '',
  /** The main task no longer goes on by itself. */
  stopAutoTask: (): void => {},
  /** The current main task ends at the townsperson whom the player is heading for. */
  checkIsMainTaskNpc: (): boolean => false,
})
