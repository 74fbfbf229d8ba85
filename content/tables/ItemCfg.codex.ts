// The cards of the codex (图鉴) and its materials.
import { EVERY_JOB } from '../../src/config/enums'
import { TYPE_TUJIAN } from '../../src/items/things/ItemConst'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { cards, ESSENCE, frameOf, grades, REFINING } from '../cultivation/codex'
import { rows } from '../rows'
import { systems } from '../systems'
import { CATEGORY, item } from './ItemCfg'
import { usedIn } from './SysOpenCfg'

const { opens } = systems.so_tujian

export default rows('ItemCfg', { key: ['itemId'] }, [
  ...cards.map(card => {
    const { id, name, grade, isBoss, ground, figure } = card
    return item(id, `${name}图鉴`, `${figure}-${frameOf(card)}`, {
      quality: Math.min(5, grade + Number(isBoss)),
      typeMain: TYPE_TUJIAN,
      typeTwo: Number(id),
      classify: CATEGORY.treasure,
      stack: 999,
      canUse: 1,
      needJob: EVERY_JOB,
      needLv: opens,
      openType: ['open', PANEL_ID.TuJianPanel],
      desc: `${grades[grade - 1]}图鉴，绘着${ground.name}的${name}。${opens}级起可在图鉴中激活、升级，多余的可以分解或转化。`,
    })
  }),
  item(ESSENCE, '图鉴精华', 'bottled-shadow', {
    quality: 3,
    ...usedIn('so_tujian'),
    stack: 9999,
    desc: '分解图鉴所得，用于强化图鉴。',
  }),
  item(REFINING, '炼化令', 'scroll-quill', {
    quality: 4,
    ...usedIn('so_tujian'),
    stack: 999,
    desc: '当日的炼化次数用完之后，每枚可多提取一次。',
  }),
])
