// The arenas (巅峰战场) as systems: each is open while its contest runs. The button for all arenas is in `SysOpenCfg.ts`.
import { OpenType } from '../../src/hud/systems/openRules'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { all, arenas } from '../pvp/arenas'
import { rows } from '../rows'

export default rows(
  'SysOpenCfg',
  all.map(({ id, system, name }) => ({
    id: system,
    name,
    parentId: 'so_dianfengzhanchang',
    activityId: id,
    openType: OpenType.LEVEL,
    openPars: [arenas.opens],
    cmd: ['show', PANEL_ID.BattlePanel],
  })),
)
