// The essences of mirrors (神魔宝鉴).
import { EVERY_JOB } from '../../src/config/enums'
import { TYPE_BAOJIAN } from '../../src/items/things/ItemConst'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { mirrors, openLevel } from '../cultivation/mirrors'
import { rows } from '../rows'
import { CATEGORY, item } from './ItemCfg'

export default rows(
  'ItemCfg',
  { key: ['itemId'] },
  mirrors.map(({ id, name, type: quality, icon }) =>
    item(id, `${name}·精魄`, icon, {
      quality,
      typeMain: TYPE_BAOJIAN,
      typeTwo: Number(id),
      classify: CATEGORY.treasure,
      stack: 999,
      canUse: 1,
      needJob: EVERY_JOB,
      needLv: openLevel,
      openType: ['open', PANEL_ID.BaoJianPanel],
      desc: `${name}散落的精魄，集齐后可在神魔宝鉴中提升它。`,
    }),
  ),
)
