import type { Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    dazao: ['anvil-impact'],
  },
} satisfies Pictures
