import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Track } from '../../cultivation/growth/Track'
import { skillLevels } from './skillLevels'
import './tables'

/** What one learns in a guild, each skill by its id, for what one has contributed. */
export const guildSkills: Track<'FamilySkillCfg'> = {
  system: 'so_hanghui',
  table: 'FamilySkillCfg',
  ask: ProtoId.C_689,
  at: { get: (_, id) => skillLevels.get(id) },
  points: { at: ATT.attr_family_gongxian, name: '贡献' },
  // its `needLv` is the guild's
  reads: ({ magicAttrs = [], magicAttrsPars = [], costContribute }) => ({
    gives: [magicAttrs, magicAttrsPars],
    points: costContribute,
    level: 0,
  }),
}
