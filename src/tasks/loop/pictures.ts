import { type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    tumo: ['crowned-skull', RED],
  },
} satisfies Pictures
