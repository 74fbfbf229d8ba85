import { type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    tehui: ['price-tag', RED],
  },
} satisfies Pictures
