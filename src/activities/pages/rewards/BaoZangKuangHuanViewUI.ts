import { HuntPage } from './HuntPage'

/** Rewards for draws from the heavenly treasure (天帝宝藏). The newest treasure comes first. */
export default class BaoZangKuanHuanView extends HuntPage {
  protected readonly hunts = [8, 7, 6, 5, 4, 3, 2, 1].map(n => `yy_tdbz${n}`)
}
