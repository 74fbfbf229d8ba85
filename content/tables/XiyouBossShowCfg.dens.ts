// The dens as sub-categories of the boss finder (激战BOSS).
import { MOUNTAIN, PANGU, palaces, panguLands, peaks, REALM, RULERS } from '../bosses/dens'
import { rows } from '../rows'

export default rows('XiyouBossShowCfg', { references: { jinru: 'MapCfg' } }, [
  ...palaces.map(({ map, name, kind, place }) => ({
    id: `${kind}_${place}`,
    tabType: kind,
    subType: place,
    subName: name,
    jinru: map,
  })),
  ...peaks.map(({ map, name }, i) => ({
    id: `${MOUNTAIN}_${i + 1}`,
    tabType: MOUNTAIN,
    subType: i + 1,
    subName: name,
    jinru: map,
  })),
  ...panguLands.map(({ map, name }, i) => ({
    id: `${PANGU}_${i + 1}`,
    tabType: PANGU,
    subType: i + 1,
    // without "盘古·", which all of them begin with
    subName: name.slice(3),
    jinru: map,
  })),
  { id: `${REALM}_${RULERS}`, tabType: REALM, subType: RULERS, subName: '大陆主宰' },
])
