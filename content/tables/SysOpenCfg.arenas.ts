import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { all, arenas } from '../pvp/arenas'
import { rows } from '../rows'

// While one of them is open its arena is. The button of all arenas leads there.
export default rows(
  'SysOpenCfg',
  all.map(({ id, system, name }) => ({
    id: system,
    name,
    parentId: 'so_dianfengzhanchang',
    activityId: id,
    openType: 0,
    openPars: [arenas.opens],
    cmd: ['show', PANEL_ID.BattlePanel],
  })),
)
