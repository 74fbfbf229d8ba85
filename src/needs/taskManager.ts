// Calls that the room `tasks` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { TaskRecord } from '../world/player/SelfData'

/** The player's tasks. */
export const taskManager = need('tasks', {
  /**
   * Called when the player has reached a townsperson: shows the task there, or his services. `_about` is what he
   * came for, such as the map that he wants to travel to.
   */
  checkNpcTask: (_npcId: string, _about?: unknown): void => {},
  /** The mark above a townsperson: "!" if he has something to say, "?" if a task can be handed in; empty for none. */
  npcMark: (_npcId: string): string => '',
  /** Continues the main task, if it runs automatically; with `_task` only if that is the one that the player follows. */
  beginAutoMainTask: (_task?: TaskRecord | null): void => {},
  /** Sets whether the main task may run automatically. */
  setAutoStatus: (_on: boolean): void => {},
  /** Whether the main task opens a window for the player in a moment, or may do so. */
  opensWindow: (): boolean => false,
  /** The id of the current main task. */
  mainTaskId: (): string => '',
  /** Ends the automatic main task. */
  stopAutoTask: (): void => {},
  /** The monster that the current task wants the player to fight on this map, and its place; null if there is none. */
  prey: (): { id: string; x: number; y: number } | null => null,
  /** Stops the player for a journey that may be refused. Returns a function that lets him continue. */
  pause: (): (() => void) => () => {},
  /** Called when the figure has stopped by itself. If the player is away, it continues with a task. */
  stand: (): void => {},
  /** Whether the current main task ends at the townsperson to whom the player is walking. */
  checkIsMainTaskNpc: (): boolean => false,
})
