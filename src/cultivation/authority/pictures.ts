import { type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    zhuzai: ['crowned-skull', RED],
  },
} satisfies Pictures
