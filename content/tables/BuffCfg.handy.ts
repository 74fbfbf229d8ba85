// The buffs of the two talismans (御风符, 金刚符).
import { BUFFTAG } from '../../src/config/enums'
import EffectConst from '../../src/world/figures/EffectConst'
import { GUARD, WHIRL } from '../items/handy'
import { rows } from '../rows'
import { GOLD_SHIELD, SHIELD_GONE, tags } from './BuffCfg'

const { YINCANG, EFFECT } = BUFFTAG

export default rows('BuffCfg', { references: { id: 'BuffWordsCfg' } }, [
  {
    id: WHIRL.buff,
    icon: '10050',
    showToOther: 1,
    hides: 1,
    pars: tags({ [YINCANG]: 1, [EFFECT]: EffectConst.XUAN_FENGZHAN }),
  },
  {
    id: GUARD.buff,
    icon: '11030',
    showToOther: 1,
    shield: GUARD.shield,
    pars: tags({ [EFFECT]: GOLD_SHIELD }),
    removeEffect: SHIELD_GONE,
  },
])
