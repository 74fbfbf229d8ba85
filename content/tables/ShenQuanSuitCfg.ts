// The bonuses for five and for ten regalia of a realm (神权).
import { suits } from '../cultivation/authority'
import { rows } from '../rows'

export default rows(
  'ShenQuanSuitCfg',
  {
    // windows and the server find a row by this key, so it needs no columns for its parts
    key: (_, i) => [suits[i]?.type, suits[i]?.level, suits[i]?.count].join('_'),
    references: { fakeSkill: 'FakeSkillCfg' },
  },
  suits.map(({ fakeSkill, magic, magicPars }) => ({ fakeSkill, magic, magicPars })),
)
