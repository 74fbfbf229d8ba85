// The lands of the soul rings (魂境) as destinations of the teleporter (传送使).
import { ringLands } from '../cultivation/ringLands'
import { rows } from '../rows'

const GROUP = 5

export default rows(
  'ChuanSongCfg',
  { references: { mapid: 'MapCfg' } },
  [
    ...ringLands.slice(0, 1).map(({ map }) => ({ mainName: '魂境', mapid: map, transfer: [] })),
    ...ringLands.map(({ map }) => ({ mainName: '', mapid: map, transfer: [`t${map.slice(1)}`] })),
  ].map((row, index) => ({ id: `${GROUP}_${index}`, group: GROUP, index, ...row })),
)
