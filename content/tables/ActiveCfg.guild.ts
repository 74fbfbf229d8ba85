// The activities for members of a guild: its boss (行会首领) and its trial (行会试炼).
import type { Row } from '../../src/config/tables'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { rows } from '../rows'
import { den, king } from '../social/guildHunts'
import { guildTrial } from '../world/events'

const picture = { nameRes: 'mojun', nameIcon: 'mojun' }
const gifts = [
  FAKE_ITEM.MONEY,
  FAKE_ITEM.MONEY_BIND,
  FAKE_ITEM.GOLD_BIND,
  ITEM.insightPill,
  ITEM.spiritPearl,
  materialOf('so_qianghua'),
]

/** The hours at which the boss of the den appears. */
const hours: Partial<Row<'ActiveCfg'>> = {
  openTime: `每日 ${den.hours.join('、')}`,
  openType: 0,
  timeRange: den.hours,
}
const desc2 = `${king.name}在${den.name}现身，${den.guildLevel}级以上行会的成员可往讨伐。伤害最高的行会独得战利品，人人另有谢礼。`

export default rows('ActiveCfg', { references: { fbInfoPanelItems: 'ItemCfg', mapId: 'MapCfg' } }, [
  {
    id: den.event,
    name: king.name,
    ...picture,
    enterlv: [den.opens],
    mapId: [den.map],
    ...hours,
    npcId: ['enter', den.map],
    needsGuild: 1,
    fbInfoPanelItems: gifts,
    desc2,
  },
  // this row makes the phone call members to the boss, and isn't in the list of activities
  { id: den.call, name: king.name, ...picture, ...hours, npcId: ['enter', den.map], isHide: 1, desc2 },
  {
    id: guildTrial.id,
    name: guildTrial.name,
    nameRes: 'shilian',
    nameIcon: 'shilian',
    enterlv: [guildTrial.opens],
    openTime: `每日 ${guildTrial.hours.join('、')}`,
    openType: 0,
    timeRange: guildTrial.hours,
    openTimePanel: `每日 ${guildTrial.hours.join('、')}`,
    mapId: [guildTrial.map],
    fbInfoPanelItems: gifts,
    npcId: ['show', PANEL_ID.FamilyTrialPanel],
    needsGuild: 1,
    desc2: '与会中兄弟同闯试炼。首领越战越强，试炼结束时按行会总伤害发放奖励，参加者皆得行会贡献。',
  },
])
