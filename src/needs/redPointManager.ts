// Calls that the room `hud` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { RedPointId } from '../hud/redpoints/RedPointId'

/** Red dots, which mark buttons with something to do. */
export const redPointManager = need('hud', {
  /** Checks all dots. */
  checkAll: (): void => {},
  /**
   * Checks a dot; `RED_POINT_CHANGE` reports the result. Dots that several activities share are checked for the one with
   * the id `mainId`.
   */
  checkRedPointById: (_id: RedPointId, _of?: { mainId: string }): void => {},
  /** The dots on the button of a system. */
  dotsOf: (_sysId: string): readonly RedPointId[] => [],
  /** Checks whether something in the bag needs a dot. */
  checkBag: (): void => {},
  /** Checks whether a mirror (神魔宝鉴) can be improved. */
  checkSMBaoJian: (): void => {},
})
