import { JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    bagua: ['yin-yang', JADE],
  },
} satisfies Pictures
