// Icons for the pictures of this feature (see `Pictures`).
import { GOLD, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    huodong: ['party-popper', RED],
    activity: ['party-popper', RED],
    kaifu: ['firework-rocket', RED],
    xianshi: ['hourglass', GOLD],
  },
} satisfies Pictures
