// The moonlit island (苍月岛) and the secret realm (太古秘境), with their hours.
import type { Row } from '../../src/config/tables'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { island, realm } from '../bosses/secretRealms'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { rows } from '../rows'

const rowOf = (
  { id, map, name, opens, hours }: typeof island | typeof realm,
  picture: string,
): Row<'ActiveCfg'> => ({
  id,
  name,
  nameRes: picture,
  nameIcon: picture,
  enterlv: [opens],
  mapId: [map],
  openTime: `每日 ${hours.join('、')}`,
  openTimePanel: `每日 ${hours.join('、')}`,
  openType: 0,
  timeRange: hours,
})

export default rows('ActiveCfg', { references: { fbInfoPanelItems: 'ItemCfg', mapId: 'MapCfg' } }, [
  {
    ...rowOf(island, 'cangyue'),
    npcId: ['show', PANEL_ID.CangYueDaoPanel],
    fbInfoPanelItems: [FAKE_ITEM.MONEY, FAKE_ITEM.MONEY_BIND, ITEM.insightPill, ITEM.spiritPearl],
    desc2: '苍月照海，宝箱、首领与魔神同在一岛。每日各有定额，凡出过力者皆有所得。',
  },
  {
    ...rowOf(realm, 'taigu'),
    npcId: ['show', PANEL_ID.CangYueDaoPanel, 'tab1=2'],
    fbInfoPanelItems: [
      FAKE_ITEM.MONEY,
      FAKE_ITEM.GOLD_BIND,
      FAKE_ITEM.MONEY_BIND,
      ITEM.insightPill,
      ITEM.spiritPearl,
      materialOf('so_qianghua'),
    ],
    desc2: '各服高手齐聚秘境，五位太古首领依次现身。击败首领可得积分，关闭时按积分论赏。',
  },
])
