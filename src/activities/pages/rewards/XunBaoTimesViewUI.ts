import { HuntPage } from './HuntPage'

/** Rewards for draws from the fated box (天命宝匣). */
export default class XunBaoTimesView extends HuntPage {
  protected readonly hunts = ['yy_xltb1', 'yy_xltb2']
}
