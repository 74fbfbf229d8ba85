// The immortal artifacts (仙器), with their pictures and skills.
import { artifacts, skillId } from '../forging/artifacts'
import { rows } from '../rows'

export default rows(
  'XianQiListCfg',
  { key: ['type'], references: { fakeSkill: 'FakeSkillCfg' } },
  artifacts.map(({ name, icon: imgicon, effect: effectId }, i) => ({
    type: i + 1,
    name,
    imgicon,
    effectId,
    fakeSkill: skillId(i + 1),
  })),
)
