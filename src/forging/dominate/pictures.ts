import { BLUE, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    zhandun: ['checked-shield', BLUE],
    zhuzai: ['crowned-skull', RED],
  },
} satisfies Pictures
