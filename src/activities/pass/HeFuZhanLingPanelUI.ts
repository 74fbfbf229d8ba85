import { passAfterMerge } from './books'
import { PassPanel } from './PassPanel'

export default class HeFuZLPanel extends PassPanel {
  protected readonly book = passAfterMerge
}
