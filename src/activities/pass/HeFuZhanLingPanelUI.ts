import { PassPanel } from './PassPanel'
import { passAfterMerge } from './passes'

/** The window of the battle pass after a merge. */
export default class HeFuZLPanel extends PassPanel {
  protected readonly pass = passAfterMerge
}
