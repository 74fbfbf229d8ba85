import { rows } from '../rows'
import { attributesOf } from '../sets'
import heart from '../tracks/spiritHeart'

const names: Record<string, string> = {
  hpValue: '生命',
  publicAttackValue: '攻击',
  pDefenseValue: '物防',
  mDefenseValue: '魔防',
}

export default rows(
  'QiLingHeartCfg',
  { key: ['lv'], points: { needItem: 'ItemCfg' } },
  heart.rows(({ level: lv, gives, price }) => ({
    lv,
    desc: attributesOf(heart.gives(lv))
      .map(([id, value]) => `${names[id]}：+${value.replace(',', '-')}`)
      .join('<br/>'),
    ...gives,
    ...(lv < heart.steps && { needItem: price ?? [[heart.material.id, 1]] }),
  })),
)
