// The destinations of the teleporter (传送使). The first row of a group is its tab.
import { rows } from '../rows'

export default rows('ChuanSongCfg', { references: { mapid: 'MapCfg' } }, [
  { id: '1', group: 1, index: 0, mainName: '主城', mapid: 'm1011', transfer: [] },
  { id: '2', group: 1, index: 1, mainName: '', mapid: 'm1011', transfer: ['n', 'm1011001'] },
  { id: '3', group: 1, index: 2, mainName: '', mapid: 'm201', transfer: ['t201'] },
])
