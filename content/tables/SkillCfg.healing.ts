// The healing spell (治疗术), the same for all jobs.
import type { SkillRow } from '../../src/combat/tables'
import { SKILL_ZHILIAOSHU } from '../../src/config/constants'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { ActionType } from '../../src/world/figures/CritterConst'
import { EFFECT_TYPE } from '../../src/world/figures/EffectConst'
import { HEALING_BUFF, HEALING_SECONDS, healingBooks, MAX_HEALING_LEVEL } from '../combat/healing'
import { aroundCaster, firstLevels, withSound } from '../combat/skills'
import { rows } from '../rows'

/** Its place in the list of a job's skills. Its books and a change of job need it. */
export const PLACE = 13
// the levels from which it also heals at once, ends poison and burns, and heals more in great danger
const AT_ONCE = 2
const CLEANSES = 7
const RESCUES = 12

/** The share of the player's life that it restores at once. */
const INSTANT_SHARE = 0.05
/** The share that it restores over time at the first level, and what each further level adds. */
const FIRST_SHARE = 0.09
const SHARE_PER_LEVEL = 0.01
const percent = (part: number): string => `${Math.round(part * 100)}%`

// each job has a skill id of its own
export default rows(
  'SkillCfg',
  { key: ['realId'], references: { buff: { to: 'BuffCfg', ids: ([id]) => [id] } } },
  SKILL_ZHILIAOSHU.flatMap((id, job) =>
    firstLevels([
      {
        id,
        name: '治疗术',
        desc: '',
        ...withSound('ds_zys'),
        cd: 40_000,
        mp: 20,
        buff: [HEALING_BUFF, HEALING_SECONDS * 1_000],
        ...aroundCaster,
        mainAttrScope: 'T1',
        action: [ActionType.PREPARE, 400],
        selfEffect: [
          [EFFECT_TYPE.Critter_Owner, 120601],
          [EFFECT_TYPE.Critter_Owner, 120603, 150],
        ],
      },
    ]).flatMap(skill =>
      Array.from({ length: MAX_HEALING_LEVEL + 1 }, (_, lv): SkillRow => {
        const inTime = FIRST_SHARE + SHARE_PER_LEVEL * Math.max(0, lv - 1)
        const next = healingBooks[lv]
        return {
          ...skill,
          lv,
          maxLv: MAX_HEALING_LEVEL,
          realId: `${id}${String(lv).padStart(3, '0')}`,
          vocation: job,
          pos: 11,
          setting: 13,
          proIndex: [job, PLACE],
          mends: [lv < AT_ONCE ? 0 : INSTANT_SHARE, inTime],
          ...(lv >= CLEANSES && { cleanses: 1 }),
          ...(lv >= RESCUES && { rescues: 1 }),
          desc: `${HEALING_SECONDS}秒内恢复生命的${percent(inTime)}，与玩家交手时减半。自动战斗时，生命不足一半便会施展。`,
          desc1: `瞬间回血：施展时立刻恢复生命的${percent(INSTANT_SHARE)}。`,
          desc2: '净心：施展时解除自身的中毒与灼烧。',
          desc3: '回春：生命不足三成时，瞬间恢复的生命翻倍。',
          ...(next && { lvUpCost: ['spendItem'], lvUpCostPars: [[next.id, 1]] }),
          ...(!lv && {
            link: `首充获取治疗术，${healingBooks[0]?.from}级起首领处亦可寻得`,
            linkPars: ['open', PANEL_ID.FirstrechargePanel],
          }),
        }
      }),
    ),
  ),
)
