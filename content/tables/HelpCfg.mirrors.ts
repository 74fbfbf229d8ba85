// Where players find the essences of mirrors (神魔宝鉴).
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { mirrors, openLevel } from '../cultivation/mirrors'
import { rows } from '../rows'
import { help } from './HelpCfg'

/** The page of the treasury in the window of mirrors. */
const TREASURY = 1

export default rows(
  'HelpCfg',
  { references: { showId: 'ItemCfg' } },
  mirrors.map(({ id }) =>
    help(id, {
      minLv: openLevel,
      desc: '宝库之中，探索必有所得。',
      getWay1: [
        ['探索宝库', '前往'],
        ['open', PANEL_ID.BaoJianPanel, TREASURY],
      ],
    }),
  ),
)
