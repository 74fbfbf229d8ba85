import { HuntPage } from './HuntPage'

/** For hunting in the treasure of heaven and earth, of which the newest is meant. */
export default class BaoZangKuanHuanView extends HuntPage {
  protected readonly hunts = [8, 7, 6, 5, 4, 3, 2, 1].map(n => `yy_tdbz${n}`)
}
