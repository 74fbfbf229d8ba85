import { BLUE, type Pictures, RED } from '../../ui/widgets/catalogue'

// Icons of buffs that don't come from a skill. The game shows buffs by the pictures of skills.
export default {
  skills: {
    // the sky pattern (通天纹), and pills with twice and three times the experience
    14101: ['heavy-thorny-triskelion', RED],
    14102: ['meditation', BLUE],
    14103: ['meditation', RED],
  },
} satisfies Pictures
