// What fights ask of the rooms above, and of what will stand beside them. Each slot bears the name of the class that
// fills it, each call the name of its operation.
import { need } from '../engine/needs'

export const taskManager = need('tasks', {
  /** The player has come to the townsperson: its task, or what it offers. */
  checkNpcTask: (_npcId: string, _extra?: unknown): void => {},
  /** Goes on with the main task, if that runs by itself. */
  beginAutoMainTask: (): void => {},
})

export const petPickManager = need('combat', {
  /** The player's pet is after something that lies on the ground. */
  isPicking: (): boolean => false,
  /** There is such a pet. */
  hasPetPick: (): boolean => false,
})

export const battleManager = need('pvp', {
  /** Lives that the player of that name has left in the contest of three against three. */
  get3v3ReliveCount: (_name: string): number => Number.POSITIVE_INFINITY,
})
