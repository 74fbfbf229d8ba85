// Advancing (进阶): shows a red dot when a worn piece can become a better one.
import { feature } from '../../core/feature'
import { rows } from '../../core/rowQueries'
import { JinJieManager } from './JinJieManager'

export default feature({
  redDots: {
    jinjie: {
      system: 'so_zbjinjie',
      isDue: () =>
        rows('JinJieCfg').some(row => JinJieManager.checkEquipOpen(row) && JinJieManager.checkJinJieRed(row)),
      hint: 'so_zbjinjie',
      bag: true,
      money: true,
    },
  },
})
