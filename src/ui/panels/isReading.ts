import { presence } from '../../core/presence'
import UIManager from './UIManager'

/** The player looks at a window. One that lies open while nobody is there holds up nothing. */
export const isReading = (): boolean => UIManager.instance?.isBusy === true && !presence.isAway()
