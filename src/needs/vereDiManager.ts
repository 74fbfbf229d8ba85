import { need } from '../engine/needs'
import type { ShownItem } from '../items/things/stock'

export const vereDiManager = need('cultivation', {
  /** The row of a spirit's level. */
  getQLCfgByItem: (_piece: ShownItem): { readonly iconRight?: string } | undefined => undefined,
})
