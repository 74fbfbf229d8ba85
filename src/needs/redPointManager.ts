// Calls that the room `hud` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { RedPointId } from '../hud/redpoints/RedPointId'

export const redPointManager = need('hud', {
  /** Everything may have changed. */
  checkAll: (): void => {},
  /** Runs the rule of the dot, which tells its answer by `RED_POINT_CHANGE`. */
  checkRedPointById: (_id: RedPointId, _of?: { mainId: string }): void => {},
  /** The dots that tell of a feature, by its id. */
  dotsOf: (_sysId: string): readonly RedPointId[] => [],
  /** Looks anew whether something in the bag deserves a dot. */
  checkBag: (): void => {},
  /** Looks anew whether a treasure sword can be raised. */
  checkSMBaoJian: (): void => {},
})
