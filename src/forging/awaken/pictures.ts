import type { Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    juexing: ['third-eye', '#c77df5'],
  },
} satisfies Pictures
