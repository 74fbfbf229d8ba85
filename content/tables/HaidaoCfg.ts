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
