// The monsters, elites and bosses of the hunting grounds.
import { bossId, bossLevelOf, calledId, eliteId, grounds, levelOf, monsterId, tierOf } from '../grounds'
import * as ways from '../grounds/ways'
import { rows } from '../rows'
import { boss, eliteMonster, monster, references } from './MonsterCfg'

export default rows(
  'MonsterCfg',
  { references },
  grounds.flatMap(ground => {
    const { map: mapId, from, monsters, elite, boss: chief, places } = ground
    const ordinary = monsters.map(({ name, figure, way }, i) =>
      monster(monsterId(ground, i), name, figure, levelOf(ground, i), { ...way, mapId }),
    )
    const [first] = monsters
    const kind = monsters[elite.monster]
    const usual = ordinary[elite.monster]
    return [
      ...ordinary,
      ...(kind && usual
        ? [
            eliteMonster(eliteId(ground), `精英·${elite.name}`, usual.resId, usual.lv, {
              way: kind.way,
              mapId,
            }),
          ]
        : []),
      boss(bossId(ground), chief.name, chief.figure, bossLevelOf(ground), places.boss, {
        ...chief.way(tierOf(ground)),
        mapId,
      }),
      // the monsters that the boss calls for help, at the middle of the ground's ten levels
      ...(first
        ? [monster(calledId(ground), first.name, first.figure, from + 5, { ...ways.calledMonster, mapId })]
        : []),
    ]
  }),
)
