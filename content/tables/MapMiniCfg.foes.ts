// The bosses of activities on the map window.
import { patronA, patronB, titan } from '../bosses/giants'
import { island, lords, quarries, realm } from '../bosses/secretRealms'
import { beasts } from '../events/nian'
import { rows } from '../rows'
import { champions, den, elites, type Foe, judge, king } from '../social/guildHunts'
import { guildTrial, nian, patrons, worldBoss } from '../world/events'
import { boss } from './MapMiniCfg'

const on = (map: string, foes: readonly Foe[]) => foes.map(({ id, at }) => boss(id, map, id, ...at))

export default rows(
  'MapMiniCfg',
  { references: { mapId: 'MapCfg', monsterId: ['MonsterCfg', 'CollectCfg'] } },
  [
    ...on(
      island.map,
      quarries.flatMap(({ foes }) => foes),
    ),
    ...on(
      realm.map,
      lords.map(({ foe }) => foe),
    ),
    ...on(den.map, [...elites, king]),
    ...on(guildTrial.map, [...champions, judge]),
    ...on(worldBoss.map, [titan]),
    ...on(patrons.map, [patronA, patronB]),
    ...on(nian.map, beasts),
  ],
)
