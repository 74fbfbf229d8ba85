// The contest between the servers (跨服争霸), with its hours.
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { materialOf } from '../materials'
import { contest } from '../pvp/turtles'
import { FIRST_DAY } from '../pvp/wars'
import { rows } from '../rows'
import { WEEKLY } from './ActiveCfg.wars'

// `mapId` also tells the client and the server which maps players of all servers share: first their city (九霄城), then
// those that lead back there.
export default rows('ActiveCfg', { references: { mapId: 'MapCfg', fbInfoPanelItems: 'ItemCfg' } }, [
  {
    id: contest.id,
    name: contest.title,
    nameRes: 'kuafu',
    nameIcon: 'kuafu',
    enterlv: [contest.opens],
    mapId: ['m201', contest.map],
    openType: WEEKLY,
    // the contest begins after that day, on which guilds hold their first siege
    activeDay: FIRST_DAY,
    timeRange: contest.hours,
    openTime: contest.when,
    openTimePanel: contest.when,
    npcId: ['show', PANEL_ID.BayedatingPanel, 'tab=0'],
    fbInfoPanelItems: [FAKE_ITEM.RONGYU, FAKE_ITEM.MONEY_BIND, materialOf('so_qianghua')],
    desc2: '金龟成群出谷，浑身是宝。清尽金龟，龟王现身；谷中更有三大首领，强者得之。',
  },
])
