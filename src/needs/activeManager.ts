import type { IntStr2Msg, TimeLimit } from '../../protocol/codec'
import { need } from '../engine/needs'

type Id = string | number

export const activeManager = need('activities', {
  sendRefreshActive: (): void => {},
  checkKaohuoNpc: (): boolean => false,
  /** The gifts offered for a short time, absent before the first list came. */
  getXianShiJingXi: (): TimeLimit[] | undefined => undefined,
  setXianShiJingXi: (_gifts: TimeLimit[]): void => {},
  checkShowXSFL: (_changed: boolean): void => {},
  setAnqiFuLi: (_offer: IntStr2Msg | null): void => {},
  checkShowAQLF: (_force: boolean): void => {},
  activeIsOpen: (_id: string): boolean => false,
  /** The investments that run; `strValue2` is an end time in ms. */
  smtouziIsShow: (): readonly { readonly strValue2: string }[] | undefined => undefined,
  activeOpenByCfg: (_activityId: Id): boolean => false,
})
