import { BLUE, type Pictures, RED } from '../../ui/widgets/catalogue'

// icons of buffs that don't belong to a skill
export default {
  skills: {
    14101: ['heavy-thorny-triskelion', RED],
    14102: ['meditation', BLUE],
    14103: ['meditation', RED],
  },
} satisfies Pictures
