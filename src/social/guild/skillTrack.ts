import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Track } from '../../cultivation/growth/Track'
import { skillLevels } from './skillLevels'
import './tables'

/** The guild's skills, which cost contribution points. Each is a branch with its own level. */
export const guildSkills: Track<'FamilySkillCfg'> = {
  system: 'so_hanghui',
  table: 'FamilySkillCfg',
  ask: ProtoId.C_689,
  at: { get: (_, id) => skillLevels.get(id) },
  points: { at: ATT.attr_family_gongxian, name: '贡献' },
  // the column `needLv` is the guild's level, not the player's
  reads: ({ magicAttrs = [], magicAttrsPars = [], costContribute }) => ({
    gives: [magicAttrs, magicAttrsPars],
    points: costContribute,
    level: 0,
  }),
}
