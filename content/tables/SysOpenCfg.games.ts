// The activities with set hours as systems. Each has a button with the remaining time while it runs, and is announced.
import { OpenType } from '../../src/hud/systems/openRules'
import type { SysOpenRow } from '../../src/hud/tables'
import { gemTower } from '../bosses/gemTower'
import { bonfire } from '../pvp/bonfire'
import { rows } from '../rows'
import { goldenTree, nian, patrons, springs, treasureHunt, worldBoss } from '../world/events'
import activities from './ActiveCfg'
import fires from './ActiveCfg.bonfire'
import turtles from './ActiveCfg.dens'
import wars from './ActiveCfg.wars'

/** The activities with a button. The gem tower needs none, since it is open all day: the window of gems leads there. */
const games = [...activities.entries, ...fires.entries].filter(([id]) => id !== gemTower.id)

/** The wars and the contest of turtles. They are announced, but have no button: that of their hall leads there. */
const contests = [...wars.entries, ...turtles.entries]
const contestRows = contests.map(
  ([id, { name = '', enterlv, npcId }]): SysOpenRow => ({
    id,
    name,
    type: 2,
    activityId: id,
    openType: OpenType.LEVEL,
    openPars: enterlv ?? [1],
    cmd: npcId ?? [],
    aid: 0,
    rowId: 1,
    mAid: 2,
    mRowId: 1,
  }),
)

/** Activities that aren't announced here: the New Year's beasts have a window for it, and the patrons may not come. */
const unannounced: readonly string[] = [nian.id, patrons.id]

/** The caption below a picture has two characters. These replace the first two of the name where they say little. */
const captions: Record<string, string> = {
  [worldBoss.id]: '巨魔',
  [goldenTree.id]: '神树',
  [treasureHunt.id]: '寻宝',
  [springs.id]: '福地',
  [bonfire.id]: '篝火',
}

export default rows('SysOpenCfg', [
  ...contestRows,
  ...games.map(
    ([id, { name = '', nameIcon = '', enterlv, npcId }], i): SysOpenRow => ({
      id,
      name: captions[id] ?? name.slice(0, 2),
      ...(!unannounced.includes(id) && { type: 2 }),
      activityId: id,
      openType: OpenType.LEVEL,
      openPars: enterlv ?? [1],
      // an activity about hunting has no place to go to: its button opens its description
      cmd: npcId?.[0] === 'hunt' ? ['huodong', id] : (npcId ?? []),
      btnId: nameIcon,
      mBtnId: nameIcon,
      aid: 0,
      rowId: 1,
      // before all other buttons, since only the first three of a folded row stay visible
      colId: i - games.length,
      mAid: 2,
      mRowId: 1,
      sortIndex: 180 + i,
    }),
  ),
])
