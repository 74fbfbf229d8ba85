// The instance maps as destinations of the teleporter (传送使).
import { rows } from '../rows'

export default rows('ChuanSongCfg', { references: { mapid: 'MapCfg' } }, [
  { id: '9_0', group: 9, index: 0, mainName: '秘境', mapid: 'm3011', transfer: [] },
  { id: '9_1', group: 9, index: 1, mainName: '', mapid: 'm3011', transfer: ['n', 'm1021002'] },
])
