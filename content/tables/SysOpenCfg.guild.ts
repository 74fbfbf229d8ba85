// The activities for members of a guild (行会首领, 行会试炼) as systems, with buttons while they run.
import { OpenType } from '../../src/hud/systems/openRules'
import type { SysOpenRow } from '../../src/hud/tables'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { rows } from '../rows'
import { den } from '../social/guildHunts'
import { guildTrial } from '../world/events'

/** The columns of a button: its picture, and its position in the row. */
const button = (picture: string, place: number): Partial<SysOpenRow> => ({
  btnId: picture,
  mBtnId: picture,
  aid: 0,
  rowId: 1,
  colId: place,
  mAid: 2,
  mRowId: 1,
  sortIndex: 160 + place,
})

export default rows('SysOpenCfg', [
  {
    id: den.event,
    name: '魔君',
    activityId: den.event,
    openType: OpenType.LEVEL,
    openPars: [den.opens],
    cmd: ['enter', den.map],
    ...button('mojun', 30),
  },
  // no button: the phone runs its command when the boss appears
  {
    id: 'so_familyboss1',
    name: '行会首领',
    activityId: den.call,
    openType: OpenType.LEVEL,
    openPars: [den.opens],
    cmd: ['huodong', den.call],
    mAid: 2,
    mRowId: 1,
  },
  {
    id: guildTrial.id,
    name: '试炼',
    type: 2,
    activityId: guildTrial.id,
    openType: OpenType.LEVEL,
    openPars: [guildTrial.opens],
    cmd: ['show', PANEL_ID.FamilyTrialPanel],
    ...button('shilian', 31),
  },
])
