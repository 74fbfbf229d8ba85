// Where players find the items that pay for treasure hunts (寻宝).
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { BOX_KEY, TREASURE_TOKEN } from '../events/hunts'
import { rows } from '../rows'
import { help } from './HelpCfg'

export default rows(
  'HelpCfg',
  { references: { showId: 'ItemCfg' } },
  [BOX_KEY, TREASURE_TOKEN].map(id =>
    help(id, {
      desc: '寻宝期间击败首领，有机会寻得；活动首领每日至多各予一枚。不足时亦可用灵符购买。',
      getWay1: [
        ['击败首领', '前往'],
        ['open', PANEL_ID.JzBossPanel],
      ],
    }),
  ),
)
