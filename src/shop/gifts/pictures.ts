import { type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    libao: ['present', RED],
    gift: ['present', RED],
    fuli: ['present', RED],
  },
} satisfies Pictures
