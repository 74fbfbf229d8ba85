// The items of the workshops for divine gear (神装): materials, gems, and pieces that aren't appraised yet.
import { allStones, buffText, materials, slotOf, unappraisedId, workshops } from '../forging/godly'
import { rows } from '../rows'
import { CATEGORY, item } from './ItemCfg'
import { usedIn } from './SysOpenCfg'

const descriptions: Record<keyof typeof materials, string> = {
  blueprint: '打造神装的图纸，首领身上可得。',
  secret: '失传的图纸，照它打造的神装更为出色。首领身上偶有所得。',
  crystal: '天外坠落的晶石，打造神装不可或缺。首领身上可得。',
  appraisal: '鉴定神装所用。首领身上可得，商城亦有出售。',
  dust: '鉴定神装时添入，星级与条目更佳。首领身上可得。',
  marrow: '鉴定神装时添入，星级与条目远胜寻常。首领身上偶有所得。',
  drill: '为七星及以上的神装打孔。首领身上可得。',
  release: '完好地摘下神装上的宝石。商城有售。',
}
const common = { ...usedIn('so_shenzhuang1'), classify: CATEGORY.material }

const names = { mingZhongValue: '命中', shanBiValue: '闪避', baoJiRate: '暴击率' }
const describe = (id: keyof typeof names, value: number): string =>
  `${names[id]}+${id === 'baoJiRate' ? `${value * 100}%` : value}`

export default rows('ItemCfg', { key: ['itemId'] }, [
  ...(Object.keys(materials) as (keyof typeof materials)[]).map(key => {
    const { id, name, icon, quality } = materials[key]
    return item(id, name, icon, { ...common, quality, desc: descriptions[key] })
  }),
  ...allStones.map(stone =>
    item(stone.id, stone.name, stone.icon, {
      ...common,
      quality: stone.quality,
      desc: '可镶嵌在神装的孔位上。首领身上极少见。',
      desc2: `镶嵌后：${'buff' in stone ? buffText(stone) : describe(stone.magic[0], stone.magic[1])}`,
    }),
  ),
  ...workshops.flatMap(({ pieces }, i) =>
    pieces.flatMap(([name, icon], n) =>
      [false, true].map(isSecret =>
        item(unappraisedId(slotOf(i, n), isSecret), `未鉴定·${name}${isSecret ? '（秘）' : ''}`, icon, {
          ...common,
          quality: isSecret ? 5 : 4,
          stack: 1,
          desc: '灵光未显，需在神装工坊鉴定。',
        }),
      ),
    ),
  ),
])
