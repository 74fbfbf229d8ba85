// The titles of the game (称号), with their texts, their looks, and how players earn them.
export interface TitleArt {
  id: number
  name: string
  /** The decoration: 0 none, 1 a band, 2 a band with wings, 3 a band in flames. */
  rank: 0 | 1 | 2 | 3
  /** The colours of the band, its edge and the letters. */
  colors: readonly [string, string, string]
}
export interface Title extends TitleArt {
  /** The id in the tables, if that isn't the number. */
  key?: string
  /** The id of the item that gives the title, if it isn't the usual one (see `titleItem`). */
  item?: string
  /**
   * The achievement that gives the title, by the server's name for it, and the number that it takes. That is a level
   * for `level` and for `first`, the first player of the server to reach it. Absent for titles that come from an item.
   */
  deed?: readonly [what: 'level' | 'first' | 'arenaWins' | 'kills' | 'bossKills' | 'fashions', count: number]
  /** A text that says how to get the title. */
  how: string
  /** The approximate player level at which it is earned, which decides its strength. */
  from: number
  /** Whether players can raise the title star by star. */
  hasStars?: true
  /** An additional attribute. */
  adds?: readonly [attribute: string, value: string]
  /** How many days the title lasts. Earning it again adds the same number. */
  days?: number
}

// the colours of titles: the band, its edge and the letters
export const green = ['#14503c', '#7fe0b0', '#f4fff0'] as const
export const blue = ['#173a7c', '#7fc4ff', '#f2fbff'] as const
export const violet = ['#43187c', '#cf8aff', '#fff0ff'] as const
export const gold = ['#7c3410', '#ffc24a', '#fff6c8'] as const
export const red = ['#8a0f1c', '#ff9a4a', '#fff0b8'] as const
const ink = ['#26413c', '#a8d8c8', '#ffffff'] as const
const rose = ['#8a2860', '#ffb0d8', '#fff4fa'] as const

/** A title for reaching a level. */
const levelTitle = (
  id: number,
  name: string,
  rank: Title['rank'],
  colors: Title['colors'],
  playerLevel: number,
): Title => ({
  id,
  name,
  rank,
  colors,
  from: playerLevel,
  deed: ['level', playerLevel] as const,
  how: `等级达到${playerLevel}级`,
})

export const titles: readonly Title[] = [
  { ...levelTitle(1001, '初入江湖', 0, green, 22), adds: ['skillExpRate', '0.1'] },
  { ...levelTitle(1002, '小有名气', 0, blue, 40), adds: ['skillExpRate', '0.2'] },
  { ...levelTitle(1003, '威震一方', 1, blue, 71), hasStars: true, adds: ['qieGeDamageRate', '0.05'] },
  { ...levelTitle(1004, '名动天下', 2, violet, 100), hasStars: true, adds: ['qieGeDamageRate', '0.1'] },
  { ...levelTitle(1005, '傲视苍生', 3, red, 150), hasStars: true, adds: ['qieGeDamageRate', '0.15'] },
  {
    id: 1006,
    name: '百战猎手',
    rank: 0,
    colors: green,
    from: 30,
    deed: ['kills', 1000],
    how: '累计击败1000只妖兽',
    adds: ['bossZengShangRate', '0.01'],
  },
  {
    id: 1007,
    name: '屠魔先锋',
    rank: 1,
    colors: red,
    from: 45,
    deed: ['bossKills', 10],
    how: '参与击败10名首领',
    adds: ['reductionBossHarm', '0.01'],
  },
  {
    id: 1008,
    name: '群魔克星',
    rank: 2,
    colors: red,
    from: 110,
    hasStars: true,
    deed: ['bossKills', 100],
    how: '参与击败100名首领',
    adds: ['bossZengShangRate', '0.02'],
  },
  {
    id: 1009,
    name: '锦衣风流',
    rank: 1,
    colors: rose,
    from: 70,
    deed: ['fashions', 3],
    how: '衣橱中拥有3件时装或幻武',
  },
  {
    id: 1010,
    name: '独占鳌头',
    rank: 3,
    colors: gold,
    from: 71,
    deed: ['first', 71],
    how: '全服第一个达到71级',
  },
  {
    id: 1011,
    name: '烟雨江南',
    rank: 1,
    colors: ink,
    from: 60,
    how: '灵符商城有售',
  },
  {
    id: 1012,
    name: '秘境猎王',
    rank: 2,
    colors: gold,
    from: 112,
    how: '荣誉商城有售',
  },
  {
    id: 1013,
    name: '剑压群雄',
    rank: 3,
    colors: violet,
    from: 95,
    hasStars: true,
    deed: ['arenaWins', 50],
    how: '在竞技场获胜50场',
    adds: ['pkZengShangRate', '0.01'],
  },
  {
    id: 1014,
    key: 'qrcs_001',
    name: '七日成神',
    rank: 3,
    colors: gold,
    from: 80,
    how: '开服七日内完成“神装化神”的目标',
  },
  {
    id: 1015,
    key: 'yyhd_004',
    item: '500000',
    name: '冠名天下',
    rank: 3,
    colors: red,
    from: 120,
    how: '开服前七天累计真实充值满5000元',
  },
  {
    id: 1016,
    key: 'szzg001',
    name: '转世真君',
    rank: 2,
    colors: violet,
    from: 100,
    how: '开服前六天“转世礼包”相赠',
  },
  {
    id: 1030,
    name: '锦绣年华',
    rank: 2,
    colors: rose,
    from: 100,
    how: '“锦衣礼包”购满五份相赠',
    days: 7,
  },
]
/** The id of a title in the tables. */
export const idOf = ({ id, key = String(id) }: Pick<Title, 'id' | 'key'>): string => key

/** The title of new characters who haven't earned one yet. */
export const newcomerTitle: TitleArt = { id: 1086, name: '初出茅庐', rank: 0, colors: ink }

/** The title of players with all memberships. */
export const memberTitle: TitleArt = { id: 1084, name: '幸运星', rank: 2, colors: gold }

/** The title of players who can mute others. */
export const wardenTitle: TitleArt = { id: 1085, name: '清言使者', rank: 1, colors: ink }

/** Titles that belong to the current winners of sieges and tournaments, by their ids in `TitleCfg`. */
export const warTitles = {
  sbk001: { id: 1201, name: '沙城霸主', rank: 3, colors: red },
  sbk002: { id: 1202, name: '镇城将军', rank: 2, colors: violet },
  vip001: { id: 1203, name: '天下共主', rank: 3, colors: gold },
  jjsy01: { id: 1204, name: '修罗战神', rank: 3, colors: red },
  jjsy02: { id: 1205, name: '踏云无影', rank: 2, colors: blue },
  jjsy03: { id: 1206, name: '不动金刚', rank: 2, colors: gold },
  dqz001: { id: 1207, name: '旗动九州', rank: 2, colors: red },
  dqz002: { id: 1208, name: '夺旗先锋', rank: 1, colors: blue },
} as const satisfies Record<string, TitleArt>
export type WarTitle = keyof typeof warTitles

/** The id of the effect that shows a title. */
export const pictureOf = (id: number): number => 7_100_000 + id
