// The gathering for the cross-server dungeons (跨服副本), with its hours.
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { dungeons, gathering } from '../bosses/dungeons'
import { rows } from '../rows'

const { id, name, opens, hours } = gathering

export default rows('ActiveCfg', { references: { fbInfoPanelItems: 'ItemCfg', mapId: 'MapCfg' } }, [
  {
    id,
    name,
    nameRes: 'kuafu',
    nameIcon: 'kuafu',
    enterlv: [opens],
    openType: 0,
    timeRange: hours,
    openTime: `每日 ${hours.join('、')}`,
    openTimePanel: '每日11点-23点开启活动',
    npcId: ['show', PANEL_ID.KuafuDungeonPanel],
    mapId: dungeons.map(({ map }) => map),
    fbInfoPanelItems: [...new Set(dungeons.flatMap(({ prizes }) => prizes.map(([item]) => item)))],
    desc2: '四人一队，共闯古墓、深渊与绝域。没有同伴也不要紧，开好房间，自有侠士应邀而来。',
  },
])
