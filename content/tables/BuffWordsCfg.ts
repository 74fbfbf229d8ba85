// The names and descriptions of buffs (状态), for the list beside the player's portrait.
import { rows } from '../rows'

export default rows('BuffWordsCfg', { references: { id: 'BuffCfg' } }, [
  { id: 'ZS_XuanYun', name: '眩晕', desc2: '无法移动和攻击' },
  { id: 'ZS_ZhanYi', name: '战神怒', desc2: '攻击提高30%' },
  { id: 'ZS_ZhuoShao', name: '灼烧', desc2: '每秒损失生命' },
  { id: 'FS_MoFaDun', name: '魔法盾', desc2: '受到的伤害减少40%' },
  { id: 'FS_BingDong', name: '冰冻', desc2: '无法移动和攻击' },
  { id: 'DS_ShiDuShu', name: '中毒', desc2: '每两秒损失生命' },
  { id: 'DS_YinShen', name: '隐身', desc2: '怪物无法察觉，出手后现身' },
  { id: 'DS_FuLing', name: '缚灵', desc2: '无法移动' },
  { id: 'MaBi', name: '麻痹', desc2: '无法移动和攻击' },
  { id: 'KuangBaoZhiLi', name: '狂暴之力', desc2: '伤害提高10%，受到的伤害减少5%' },
  { id: 'FuHuo', name: '重生', desc2: '受到的伤害减少90%' },
  { id: 'GW_ZhongDu', name: '中毒', desc2: '每两秒损失生命' },
  { id: 'GW_BingDong', name: '冰冻', desc2: '无法移动和攻击' },
  { id: 'GW_XuanYun', name: '眩晕', desc2: '无法移动和攻击' },
  { id: 'GW_ZhuoShao', name: '灼烧', desc2: '每秒损失生命' },
  { id: 'GW_ChanRao', name: '缠绕', desc2: '无法移动' },
  { id: 'GW_KuangNu', name: '狂怒', desc2: '攻击提高50%' },
  { id: 'GW_HuFa', name: '护法', desc2: '护法未死，受到的伤害减少85%' },
])
