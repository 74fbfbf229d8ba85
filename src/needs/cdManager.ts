import { need } from '../engine/needs'

type Id = string | number

export const cdManager = need('combat', {
  setCd: (_key: Id, _ms: number): void => {},
  isEnd: (_key: string | number): boolean => true,
  getLeftTime: (_key: string | number): number => 0,
})
