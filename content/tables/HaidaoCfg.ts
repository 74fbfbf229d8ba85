// The kinds of prizes on the moonlit island (苍月岛): chests, leaders and gods.
import { chests, quarries } from '../bosses/secretRealms'
import { rows } from '../rows'

export default rows(
  'HaidaoCfg',
  { references: { monsterIds: ['MonsterCfg', 'CollectCfg'], loot: 'ItemCfg' } },
  quarries.map(({ name, desc, foes, loot }, i) => ({
    id: String(i + 1),
    name,
    desc,
    loot,
    monsterIds: (foes.length ? foes : chests).map(({ id }) => id),
  })),
)
