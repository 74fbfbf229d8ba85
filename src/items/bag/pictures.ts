import type { Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    bag: ['knapsack', '#e0a868'],
    zhuangbei: ['breastplate'],
  },
} satisfies Pictures
