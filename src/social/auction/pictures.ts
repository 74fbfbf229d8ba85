import type { Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    auction: ['gavel'],
  },
} satisfies Pictures
