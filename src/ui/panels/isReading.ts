import { presence } from '../../core/presence'
import UIManager from './UIManager'

/** Whether the player is looking at a window. A window that is open while he is away doesn't count. */
export const isReading = (): boolean => UIManager.instance?.isBusy === true && !presence.isAway()
