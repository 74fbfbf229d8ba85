// What tasks ask of the rooms above. Each slot bears the name of the class that fills it, each call the name of its
// operation.
import { need } from '../engine/needs'

export const sysOpenManager = need('hud', {
  /** Whether the feature is open to which a panel and its tab belong. The player is told what it takes. */
  checkIsOpen: (_panel: string, _tab?: unknown): boolean => true,
})
