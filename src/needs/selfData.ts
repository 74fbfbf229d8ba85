import { need } from '../engine/needs'

/** Makes `GameAPI.selfData` when there is none. */
export const selfData = need('world', {
  create: (): void => {},
})
