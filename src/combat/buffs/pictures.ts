import { BLUE, type Pictures, RED } from '../../ui/widgets/catalogue'

// of states that come from no skill
export default {
  skills: {
    14101: ['heavy-thorny-triskelion', RED],
    14102: ['meditation', BLUE],
    14103: ['meditation', RED],
  },
} satisfies Pictures
