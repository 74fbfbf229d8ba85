import { JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    qiling: ['spectre', JADE],
  },
} satisfies Pictures
