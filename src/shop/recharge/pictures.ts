import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    chongzhi: ['gold-stack', GOLD],
    recharge: ['gold-stack', GOLD],
    firstrecharge: ['open-treasure-chest', GOLD],
    czth: ['open-treasure-chest', GOLD],
  },
} satisfies Pictures
