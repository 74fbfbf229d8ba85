import type { Drop, MonsterRow } from '../../src/world/tables'
import { monsterOf } from '../growth'
import { rows } from '../rows'

type Monster = Omit<Partial<MonsterRow>, 'maxHp' | 'attack' | 'exp'> & {
  /** How much more it can bear, and how much harder it hits, than others of its level. */
  tough?: number
  strong?: number
}

function monster(
  id: number | string,
  name: string,
  resId: number,
  lv: number,
  more: Monster = {},
): MonsterRow {
  const { tough = 1, strong = 1, ...row } = more
  const usual = monsterOf(lv)
  return {
    id: String(id),
    name,
    resId,
    lv,
    mainType: 1,
    subType: 0,
    quality: 0,
    maxHp: Math.round(usual.maxHp * tough),
    attack: Math.round(usual.attack * strong),
    exp: Math.round(usual.exp * tough),
    view: 5,
    speed: 150,
    skills: ['30000001'],
    dropRule: 1,
    ...row,
  }
}

/** What most leave behind, and gear of the level that one has there, for any job. */
const usual = (step: 1 | 2 | 3): Drop[] => [
  ['280101', 60, step * 12],
  ['290001', 25],
  ['290101', 8],
  ['250202', 20],
  ...['00', '10', '20', '01', '11', '21', '32', '33', '34', '36', '38', '39'].map(
    (piece): Drop => [`E${step}${piece}`, 1.2],
  ),
]

const field = (step: 1 | 2 | 3): Monster => ({ mapId: 'm1021', drops: usual(step) })
const cave: Monster = { mapId: 'm3011', drops: usual(2), view: 7 }

const boss = (place: [number, number], mark: string): Monster => ({
  quality: 3,
  nameColor: '#ff9600',
  mapPoints: [place],
  referPoints: [place],
  referId: [mark],
  mapPointsicon: 'map_boss',
  view: 7,
  speed: 190,
  tough: 50,
  strong: 1.3,
  hitBack: 0,
  skills: ['30100001', '30080001', '30060001', '30070001', '30050001', '30000001'],
  drops: [
    ['280001', 100, 200],
    ['280101', 100, 500],
    ['290001', 100, 5],
    ['290001', 100, 5],
    ['20021', 100, 2],
    ['250203', 100, 3],
    ...['00', '10', '20', '01', '11', '21', '32', '33', '34', '36', '38', '39'].map(
      (piece): Drop => [`E3${piece}`, 25],
    ),
  ],
  rewards: [
    ['280001', 200],
    ['E300', 1],
    ['E310', 1],
    ['E320', 1],
    ['20021', 2],
    ['250203', 3],
  ],
})

export default rows(
  'MonsterCfg',
  {
    points: {
      mapId: 'MapCfg',
      skills: 'SkillCfg',
      drops: ['ItemCfg', 'EquipCfg'],
      rewards: ['ItemCfg', 'EquipCfg'],
    },
  },
  [
    // wolves and imps leave travellers alone until they are attacked
    monster(102101, '灰狼', 601101, 1, { ...field(1), view: 0, speed: 200 }),
    monster(102102, '小妖', 601102, 3, { ...field(1), view: 0 }),
    monster(102103, '山魈', 601103, 6, { ...field(1), skills: ['30010001', '30000001'], tough: 1.1 }),
    monster(102104, '火鸦', 601107, 8, {
      ...field(2),
      skills: ['30030001'],
      speed: 230,
      tough: 0.85,
      strong: 0.65,
    }),
    monster(102105, '毒蛛', 601105, 10, { ...field(2), skills: ['30020001', '30000001'] }),
    monster(102106, '树妖', 601106, 13, {
      ...field(2),
      skills: ['30040001', '30000001'],
      speed: 0,
      tough: 1.3,
      strong: 1.15,
    }),
    monster(102107, '骷髅兵', 601104, 15, { ...field(3), skills: ['30090001'], view: 6 }),
    monster(102201, '牛魔将', 602101, 20, { mapId: 'm1021', ...boss([110, 125], '1') }),
    // whom the boss calls
    monster(102112, '护卫小妖', 601102, 16, { tough: 0.6, strong: 0.6, view: 12, speed: 200, drops: [] }),

    monster(301101, '幽冥骷髅', 601104, 12, { ...cave, skills: ['30090001'] }),
    monster(301102, '洞窟毒蛛', 601105, 12, { ...cave, skills: ['30020001', '30000001'] }),
    monster(301201, '幽冥牛将', 602101, 18, { mapId: 'm3011', ...boss([30, 14], '2'), tough: 40 }),

    // the taoist's companion grows with its master
    monster('Zh100101', '白虎', 601101, 1, { mainType: 888, nameColor: '#64ea1a', view: 6, speed: 260 }),
  ],
)
