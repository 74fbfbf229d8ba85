// The gates between maps (传送门).
import { rows } from '../rows'

export default rows('MapTransferCfg', { references: { mapId: 'MapCfg', targetId: 'MapCfg' } }, [
  { id: 'g1011_1021', mapId: 'm1011', targetId: 'm1021', currX: 60, currY: 118, type: 0, isShowName: 1 },
  { id: 'g3011', mapId: 'm3011', targetId: 'm1021', currX: 30, currY: 57, type: -1, isShowName: 1 },
])
