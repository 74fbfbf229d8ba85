// The attributes of characters and items (属性), with their names.
import { rows } from '../rows'

export default rows('ItemMACfg', [
  { id: 'pAttackValue', name: '物理攻击' },
  { id: 'mAttackValue', name: '魔法攻击' },
  { id: 'dAttackValue', name: '道术攻击' },
  // the attack of the player's job
  { id: 'publicAttackValue', name: '物理攻击#魔法攻击#道术攻击' },
  { id: 'pDefenseValue', name: '物理防御' },
  { id: 'mDefenseValue', name: '魔法防御' },
  { id: 'hpValue', name: '生命' },
  { id: 'mpValue', name: '魔法' },
  { id: 'mingZhongValue', name: '命中' },
  { id: 'shanBiValue', name: '闪避' },
  { id: 'baoJiRate', name: '暴击率', isPercent: 1 },
])
