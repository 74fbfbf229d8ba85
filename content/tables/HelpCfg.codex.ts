// Where players find the cards of the codex (图鉴) and its materials.
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { cards, ESSENCE, REFINING } from '../cultivation/codex'
import { kindAt } from '../grounds'
import { rows } from '../rows'
import { travelTo } from '../story/tell'
import { systems } from '../systems'
import { help } from './HelpCfg'

const { opens } = systems.so_tujian
/** The page of the codex where cards are taken apart. */
const SALVAGE_PAGE = 4

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  ...cards.map(({ id, name, isBoss, ground, monster }) => {
    const { places, map, monsters } = ground
    // the places where this kind of monster lives
    const hunts = places.hunts.filter((_, hunt) => monsters[kindAt(ground, hunt)]?.name === name)
    const [x, y] = (isBoss ? places.boss : hunts[0]) ?? places.boss
    return help(id, {
      desc: isBoss ? '击败它时偶有所得；趁它虚弱施展摄魂，炼化后必得。' : '击败它时偶有所得。',
      getWay1: [[`击败${ground.name}的${name}`, '前往'], travelTo('gotofight', map, x, y, monster)],
    })
  }),
  help(ESSENCE, {
    minLv: opens,
    desc: '多余的图鉴可以分解为精华。',
    getWay1: [
      ['分解图鉴', '前往'],
      ['open', PANEL_ID.TuJianPanel, SALVAGE_PAGE],
    ],
  }),
  help(REFINING, { minLv: opens, shopId: REFINING }),
])
