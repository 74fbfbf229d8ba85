import { afterEach, expect, test, vi } from 'vitest'
import { useGameTables } from '../../../content/tables.fixture'
import { DataManager } from '../../config/DataManager'
import { GameUtils } from '../../core/GameUtils'
import { setPlayer } from '../../core/tables.fixture'
import { oddsAgainst } from './odds'

afterEach(() => vi.restoreAllMocks())

test('every boss of the finder shows whether the player can defeat it alone, in a team, or not yet', () => {
  useGameTables()
  setPlayer({ job: 1 })
  const attack = vi.spyOn(GameUtils, 'getJobAttack')
  const textFor = (ownAttack: number, boss: string) => {
    attack.mockReturnValue(ownAttack)
    return oddsAgainst(boss)?.text
  }
  // bosses of hidden maps have the player's level, and need no advice
  const hasOwnLevel = (group: number) => DataManager.getData('BossgroupCfg', group)?.bosslv !== 0
  const bosses = (DataManager.getDatas('TJBossCfg') ?? []).filter(
    ({ isShow, groupId }) => !isShow && hasOwnLevel(groupId),
  )
  expect(bosses.length).toBeGreaterThan(20)
  for (const { monConfig } of bosses) {
    const needed = oddsAgainst(monConfig)?.needed ?? 0
    expect(textFor(needed, monConfig)).toBe('可独战')
    expect(textFor(needed - 1, monConfig)).toBe('宜组队')
    expect(textFor(needed / 3, monConfig)).toBe('太强')
  }
})
