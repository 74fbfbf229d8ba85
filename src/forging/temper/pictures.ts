import { type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  names: {
    cuilian_douli: { text: '斗笠' },
    cuilian_hudun: { text: '护盾' },
    cuilian_xuanbing: { text: '玄兵' },
    cuilian_longhun: { text: '龙魂' },
    cuilian_yuxi: { text: '玉玺' },
  },
  words: {
    cuilian: ['flame', RED],
  },
} satisfies Pictures
