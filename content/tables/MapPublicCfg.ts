// The conditions for entering each map.
import type { Row } from '../../src/config/tables'
import { rows } from '../rows'

/** For players from this level on. */
export const fromLevel = (id: string, level: number) =>
  ({
    id,
    mapIntoRules: ['checkLv'],
    mapIntoRulesPars: [level],
    text1: `等级达到${level}级`,
    text2: `等级达到${level}级开启`,
  }) satisfies Row<'MapPublicCfg'>

/** Adds the condition that an activity must be running. */
export const whileOpen = (activity: string, row: ReturnType<typeof fromLevel>) => ({
  ...row,
  text1: `${row.text1}，且活动已开启`,
  mapIntoRules: [...row.mapIntoRules, 'checkActivityOpen'],
  mapIntoRulesPars: [...row.mapIntoRulesPars, activity],
})

/** Adds the condition that the player must have used the ticket with this number. */
export const withTicket = (ticket: number, name: string, row: ReturnType<typeof fromLevel>) => ({
  ...row,
  text1: `${row.mapIntoRulesPars[0]}级且使用过${name}`,
  mapIntoRules: [...row.mapIntoRules, 'checkMenPiao'],
  mapIntoRulesPars: [...row.mapIntoRulesPars, ticket],
})

export default rows('MapPublicCfg', { references: { id: 'MapCfg' } }, [
  { id: 'm1011' },
  fromLevel('m3011', 12),
  fromLevel('m201', 10),
])
