import { GOLD, JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  names: {
    xianqi_jian: { icon: 'winged-sword', color: GOLD },
    xianqi_zhong: { icon: 'ringing-bell', color: '#e0a060' },
    xianqi_ta: { icon: 'pagoda', color: JADE },
    xianqi_jing: { icon: 'mirror-mirror', color: '#a9dcf5' },
  },
  words: {
    shenbing: ['winged-sword', GOLD],
  },
} satisfies Pictures
