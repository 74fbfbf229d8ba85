import type { IntStr2Msg, TimeLimit } from '../../protocol/codec'
import { need } from '../engine/needs'

type Id = string | number

export const activeManager = need('activities', {
  /** Asks the server anew which activities run. */
  sendRefreshActive: (): void => {},
  /** The camp fire burns today. */
  checkKaohuoNpc: (): boolean => false,
  /** The gifts offered for a short time, absent before the first list came. */
  getXianShiJingXi: (): TimeLimit[] | undefined => undefined,
  /** The gifts now on offer. */
  setXianShiJingXi: (_gifts: TimeLimit[]): void => {},
  /** Shows the offer of surprise gifts, or its button; `changed` brings its window up. */
  checkShowXSFL: (_changed: boolean): void => {},
  /** The offer of hidden weapons; none ends it. */
  setAnqiFuLi: (_offer: IntStr2Msg | null): void => {},
  /** Shows that offer. */
  checkShowAQLF: (_force: boolean): void => {},
  /** The activity runs now. */
  activeIsOpen: (_id: string): boolean => false,
  /** The investments that run; `strValue2` is an end time in ms. */
  smtouziIsShow: (): readonly { readonly strValue2: string }[] | undefined => undefined,
  /** By its row the activity is open today. */
  activeOpenByCfg: (_activityId: Id): boolean => false,
})
