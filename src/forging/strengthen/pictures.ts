import type { Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    qianghua: ['anvil'],
  },
} satisfies Pictures
