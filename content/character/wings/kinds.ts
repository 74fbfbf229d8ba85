// The tiers, skins and bonds of wings (翅膀) and fabao (法宝). The members of a bond are tiers, by their numbers, or skins.
// Before each skill of a bond stands the number of stars that each member needs for it.
import type { Kind, Skill } from './rows'

/** The picture of a skill, by its attribute. */
const icons: Record<string, string> = {
  baoJiRate: 'pointy-sword',
  shanBiValue: 'dodging',
  attackSpeedRate: 'fast-arrow',
  mingZhongValue: 'archery-target',
}
const skill = (id: string, name: string, desc: string, magic: Record<string, string>): Skill => ({
  id,
  name,
  desc,
  magic,
  icon: icons[Object.keys(magic)[0] ?? ''] ?? 'star-swirl',
})

/** The wings. */
export const wing: Kind = {
  system: 'so_chibang',
  bondSystem: 'so_chibangjiban',
  tiers: [
    ['雏羽', 4101, 'feather'],
    ['凤翎', 4102, 'two-feathers'],
    ['霜晶', 4103, 'curly-wing'],
    ['玉蝶', 4104, 'butterfly'],
    ['雷鹏', 4105, 'eagle-emblem'],
    ['幽冥', 4106, 'bat-wing'],
    ['圣辉', 4107, 'angel-wings'],
    ['太虚', 4108, 'moon-orbit'],
  ],
  skins: [
    {
      name: '墨龙翼',
      item: '300101',
      thing: '墨龙之鳞',
      icon: 'dragon-spiral_2',
      from: 40,
      res: 4151,
      skill: skill('W101', '龙威', '暴击率提高2%。', { baoJiRate: '0.02' }),
    },
    {
      name: '桃花翼',
      item: '300102',
      thing: '桃花仙羽',
      icon: 'flower-emblem',
      from: 70,
      res: 4152,
      skill: skill('W102', '落英', '闪避提高2。', { shanBiValue: '2' }),
    },
    {
      name: '天火翼',
      item: '300103',
      thing: '天火余烬',
      icon: 'fire-silhouette_2',
      from: 110,
      res: 4153,
      skill: skill('W103', '燎原', '攻击速度提高3%。', { attackSpeedRate: '0.03' }),
    },
  ],
  bonds: [
    {
      name: '比翼',
      icon: 'heart-wings',
      members: [
        ['雏羽', 1],
        ['凤翎', 2],
        ['霜晶', 3],
      ],
      skills: [
        [0, skill('W201', '比翼', '命中提高2。', { mingZhongValue: '2' })],
        [3, skill('W202', '比翼齐飞', '命中再提高2。', { mingZhongValue: '2' })],
      ],
    },
    {
      name: '凌霄',
      icon: 'fluffy-cloud',
      members: [
        ['墨龙翼', 'skin1'],
        ['桃花翼', 'skin2'],
        ['玉蝶', 4],
      ],
      skills: [
        [0, skill('W211', '凌霄', '暴击率提高1%。', { baoJiRate: '0.01' })],
        [3, skill('W212', '直上凌霄', '暴击率再提高2%。', { baoJiRate: '0.02' })],
      ],
    },
    {
      name: '九天',
      icon: 'sunrise',
      members: [
        ['雷鹏', 5],
        ['幽冥', 6],
        ['天火翼', 'skin3'],
      ],
      skills: [
        [0, skill('W221', '九天', '闪避提高2。', { shanBiValue: '2' })],
        [5, skill('W222', '九天揽月', '攻击速度提高5%。', { attackSpeedRate: '0.05' })],
      ],
    },
  ],
}

/** The fabao, which float beside the player. Their pictures are effects whose ids are 100 higher than these numbers. */
export const fabao: Kind = {
  system: 'so_fabao',
  bondSystem: 'so_fabaojiban',
  tiers: [
    ['玄铁钟', 46001, 'ringing-bell'],
    ['青莲灯', 46002, 'lotus'],
    ['八宝葫芦', 46003, 'amphora'],
    ['流云镜', 46004, 'mirror-mirror'],
    ['镇海珠', 46005, 'oyster-pearl'],
    ['阴阳印', 46006, 'yin-yang'],
    ['琉璃塔', 46007, 'pagoda'],
    ['混元鼎', 46008, 'cauldron'],
  ],
  skins: [
    {
      name: '招财金蟾',
      item: '300201',
      thing: '金蟾吐珠',
      icon: 'frog',
      from: 60,
      res: 46051,
      skill: skill('F101', '吐珠', '命中提高3。', { mingZhongValue: '3' }),
    },
    {
      name: '诛仙剑匣',
      item: '300202',
      thing: '残缺剑匣',
      icon: 'swords-emblem',
      from: 100,
      res: 46052,
      skill: skill('F102', '剑鸣', '暴击率提高3%。', { baoJiRate: '0.03' }),
    },
  ],
  bonds: [
    {
      name: '三光',
      icon: 'triple-yin',
      members: [
        ['玄铁钟', 1],
        ['青莲灯', 2],
        ['流云镜', 4],
      ],
      skills: [
        [0, skill('F201', '三光', '闪避提高1。', { shanBiValue: '1' })],
        [3, skill('F202', '三光同辉', '闪避再提高2。', { shanBiValue: '2' })],
      ],
    },
    {
      name: '乾坤',
      icon: 'linked-rings',
      members: [
        ['八宝葫芦', 3],
        ['招财金蟾', 'skin1'],
        ['诛仙剑匣', 'skin2'],
      ],
      skills: [
        [0, skill('F211', '乾坤', '命中提高2。', { mingZhongValue: '2' })],
        [5, skill('F212', '乾坤一掷', '暴击率提高2%。', { baoJiRate: '0.02' })],
      ],
    },
  ],
}

/** Wings and fabao, with their skins. */
export const kinds = [wing, fabao]
