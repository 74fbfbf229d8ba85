// Icons for the pictures of this feature (see `Pictures`).
import { type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    taigu: ['bull-horns', RED],
    jumo: ['golem-head', RED],
  },
} satisfies Pictures
