import type { Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    duanzao: ['sword-smithing'],
  },
} satisfies Pictures
