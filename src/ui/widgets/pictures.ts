import type { Look } from '../../engine/page/pictures'
import { lookOfThing } from './things'

/**
 * What the pictures that the game names look like until somebody draws them: by their whole name, by the words
 * in it (most are pinyin), or, for items, skills and heads, by the icon that the design tables name themselves
 * ("itemicon/health-potion.png").
 */

const GOLD = '#f2c14e'
const JADE = '#57d6ae'
const RED = '#ef5a45'
const BLUE = '#5fb4f5'
const GREY = '#9fabad'
const SHADE = '#3d4c50'

/** How many stars a divine piece has: a sign, and a star beside it. */
function starsOfPieces(): Record<string, Look> {
  const stars = [1, 2, 3, 4, 5, 6, 7, 8, 9]
  return Object.fromEntries([
    ...stars.map(star => [`com_${star}`, { icon: 'round-star', color: star < 7 ? GOLD : RED }] as const),
    ...stars.map(star => [`font_lv${star}`, { text: String(star) }] as const),
  ])
}

/** The sides of the dice of the gem tower: to choose from, and as they fall. */
function sidesOfDice(): Record<string, Look> {
  const sides = [
    'dice-six-faces-one',
    'dice-six-faces-two',
    'dice-six-faces-three',
    'dice-six-faces-four',
    'dice-six-faces-five',
    'dice-six-faces-six',
  ]
  return Object.fromEntries(
    sides.flatMap((icon, i) => [
      [`baoshita_dian${i + 1}`, { icon, color: GOLD }] as const,
      [`baoshita_white_dian${i + 1}`, { icon, color: '#f4efe2' }] as const,
    ]),
  )
}

/** The ladder of the arenas: an emblem for each rank, and the number of its level. */
function emblems(): Record<string, Look> {
  const ranks = [
    ['gladius', '#b7a48a'],
    ['broadsword', '#cfdbe0'],
    ['crossed-swords', '#7fe0b0'],
    ['swords-emblem', '#7fc4ff'],
    ['sword-array', '#cf8aff'],
    ['winged-sword', GOLD],
    ['sword-altar', RED],
  ] as const
  return Object.fromEntries([
    ...ranks.map(([icon, color], i) => [`battle_lv${i}`, { icon, color }] as const),
    ...[...'一二三四五'].map((text, i) => [`battle_num${i + 1}`, { text }] as const),
  ])
}

const names: Record<string, Look> = {
  ...emblems(),
  battle_box1: { icon: 'chest', color: GOLD },
  battle_box2: { icon: 'open-treasure-chest', color: GREY },
  battle_3v3_sheng: { text: '胜' },
  battle_3v3_bai: { text: '败' },
  battle_success: { icon: 'laurels-trophy', color: GOLD },
  battle_fail: { icon: 'broken-shield', color: GREY },
  battle_success1: { text: '胜利' },
  battle_fail1: { text: '惜败' },
  main_yuanbao: lookOfThing('gold-stack'),
  main_fuwen: lookOfThing('rune-stone'),
  main_rongyu: lookOfThing('laurel-crown'),
  main_expIcon: { icon: 'sparkles', color: BLUE },
  main_tongbao: lookOfThing('two-coins'),
  main_job0: { icon: 'broadsword', color: '#ef7a4d' },
  main_job1: { icon: 'fire-ring', color: '#7fb8ff' },
  main_job2: { icon: 'yin-yang', color: JADE },
  main_zjl: { icon: 'trumpet-flag', color: GOLD },
  main_beacon: { icon: 'campfire', color: '#f0a050' },
  main_cangyuedao: { icon: 'island', color: BLUE },
  main_hbrecycle: { icon: 'envelope', color: '#ffd9a0' },
  main_switch_select: { icon: 'two-coins', color: '#e0a060' },
  main_switch_normal: { icon: 'crossed-swords', color: '#ef7a4d' },
  mainui_user: { icon: 'person', color: BLUE },
  main_openSys: { icon: 'hamburger-menu', color: GOLD },
  main_closeSys: { icon: 'crossed-swords', color: RED },
  main_map_left: { icon: 'fast-backward-button', color: GOLD },
  main_map_right: { icon: 'fast-forward-button', color: GOLD },
  mainui_piaoqiu: { icon: 'ringing-bell', color: GOLD },
  mainui_piaoqiu_hb: { icon: 'envelope', color: '#ffd9a0' },
  com_start0: { icon: 'round-star', color: '#4b5557' },
  com_start1: { icon: 'round-star', color: GOLD },
  com_start2: { icon: 'round-star', color: BLUE },
  com_start3: { icon: 'round-star', color: RED },
  com_start4: { icon: 'round-star', color: '#c77df5' },
  star_0: { icon: 'round-star', color: '#4b5557' },
  star_1: { icon: 'round-star', color: GOLD },
  com_icon1: { icon: 'crossed-swords', color: GOLD },
  kessrin_img1: { icon: 'open-gate', color: JADE },
  kessrin_img2: { icon: 'gate', color: GREY },
  cangyuedao_img1: { icon: 'open-treasure-chest', color: GOLD },
  cangyuedao_img4: { icon: 'crossed-swords', color: BLUE },
  cangyuedao_img5: { icon: 'devil-mask', color: RED },
  com_lock: { icon: 'padlock', color: GREY },
  shop_8zhe: { text: '八折' },
  shop_mainfei: { text: '免费' },
  com_red: { icon: 'plain-circle', color: RED },
  com_status1: { text: '满级' },
  com_status6: { text: '满级' },
  com_status7: { text: '满级' },
  com_status20: { text: '满级' },
  pub_isbetter: { icon: 'plain-arrow', color: JADE },
  pub_isbetter_red: { icon: 'plain-arrow', color: RED },
  role_icon_wuqi: { icon: 'broadsword', color: SHADE },
  role_icon_yifu: { icon: 'robe', color: SHADE },
  role_icon_toukui: { icon: 'visored-helm', color: SHADE },
  role_icon_xianglian: { icon: 'necklace', color: SHADE },
  role_icon_zuowan: { icon: 'bracer', color: SHADE },
  role_icon_youwan: { icon: 'bracer', color: SHADE },
  role_icon_zuojie: { icon: 'ring', color: SHADE },
  role_icon_youjie: { icon: 'ring', color: SHADE },
  role_icon_yaodai: { icon: 'belt', color: SHADE },
  role_icon_xiezi: { icon: 'boots', color: SHADE },
  xianqi_jian: { icon: 'winged-sword', color: GOLD },
  xianqi_zhong: { icon: 'ringing-bell', color: '#e0a060' },
  xianqi_ta: { icon: 'pagoda', color: JADE },
  xianqi_jing: { icon: 'mirror-mirror', color: '#a9dcf5' },
  ...starsOfPieces(),
  ...sidesOfDice(),
  icon1: { icon: 'cut-diamond', color: RED },
  icon2: { icon: 'crystal-shine', color: '#e58af5' },
  role_icon_qianjinu: { icon: 'crossbow', color: SHADE },
  role_icon_shejitu: { icon: 'scroll-unfurled', color: SHADE },
  role_icon_qiankunsan: { icon: 'umbrella', color: SHADE },
  role_icon_liulideng: { icon: 'magic-lamp', color: SHADE },
  role_icon_yuruyi: { icon: 'lotus-flower', color: SHADE },
  role_icon_tulongdao: { icon: 'bloody-sword', color: SHADE },
  role_icon_longyin: { icon: 'harp', color: SHADE },
  cuilian_douli: { text: '斗笠' },
  cuilian_hudun: { text: '护盾' },
  cuilian_xuanbing: { text: '玄冰' },
  cuilian_longhun: { text: '龙魂' },
  cuilian_yuxi: { text: '玉玺' },
  track_img2: { icon: 'plain-arrow', color: GOLD },
  track_img3: { icon: 'plain-arrow', color: GREY },
  baye_jx_rank0: { icon: 'laurels-trophy', color: GOLD },
  baye_jx_rank1: { icon: 'laurels-trophy', color: '#cfdbe0' },
  baye_jx_rank2: { icon: 'laurels-trophy', color: '#d08a52' },
  tips_gem0: { icon: 'plain-circle', color: '#3b4a4c' },
  tips_gem1: { icon: 'cut-diamond', color: BLUE },
  tips_gem2: { icon: 'emerald', color: JADE },
}

/** Words in names; the longest that fits decides. */
const words: Record<string, readonly [icon: string, color?: string]> = {
  activity: ['party-popper', RED],
  aiguaji: ['meditation', JADE],
  anqi: ['shuriken'],
  arrow: ['plain-arrow'],
  attack: ['crossed-swords', RED],
  auction: ['gavel'],
  auto: ['cycle', JADE],
  bafu: ['relic-blade', GOLD],
  bag: ['knapsack', '#e0a868'],
  bagua: ['yin-yang', JADE],
  baojian: ['mirror-mirror', '#c77df5'],
  baoshi: ['cut-diamond', BLUE],
  baoshita: ['crystal-shrine', BLUE],
  battle: ['crossed-swords', RED],
  boss: ['daemon-skull', RED],
  buy: ['shopping-cart'],
  buwei: ['chest-armor'],
  chat: ['chat-bubble', JADE],
  chengwei: ['laurel-crown'],
  chibang: ['feathered-wing', BLUE],
  chongwu: ['fox', '#f0a050'],
  caishen: ['receive-money', GOLD],
  nianshou: ['lion', RED],
  chongzhi: ['gold-stack', GOLD],
  cuilian: ['flame', RED],
  czth: ['open-treasure-chest', GOLD],
  dazao: ['anvil-impact'],
  duanzao: ['sword-smithing'],
  duihuan: ['trade', JADE],
  exp: ['upgrade', BLUE],
  fabao: ['magic-gate', '#c77df5'],
  family: ['tower-flag', RED],
  fenghao: ['laurel-crown', GOLD],
  firstrecharge: ['open-treasure-chest', GOLD],
  friend: ['three-friends', JADE],
  fuli: ['present', RED],
  fumo: ['magic-swirl', '#c77df5'],
  gaiming: ['dice-fire', '#c77df5'],
  genchong: ['fox', '#f0a050'],
  gift: ['present', RED],
  gongsha: ['castle-ruins', RED],
  gouhuo: ['campfire', '#f0a050'],
  lingquan: ['water-fountain', BLUE],
  shenshu: ['fruit-tree', GOLD],
  cangyue: ['island', BLUE],
  taigu: ['bull-horns', RED],
  mojun: ['devil-mask', RED],
  shilian: ['spartan-helmet', GOLD],
  guaji: ['meditation', JADE],
  guanghuan: ['angel-outfit', GOLD],
  guanming: ['imperial-crown', GOLD],
  haoyou: ['three-friends', JADE],
  hanghui: ['tower-flag', RED],
  help: ['help', BLUE],
  hongbao: ['envelope', RED],
  hunhuan: ['cloud-ring', '#c77df5'],
  huodong: ['party-popper', RED],
  huoyue: ['sun', GOLD],
  jineng: ['spell-book', '#c77df5'],
  jijin: ['coins-pile', GOLD],
  jingji: ['laurels-trophy', GOLD],
  jinjie: ['upgrade', JADE],
  jubaopen: ['cauldron', GOLD],
  jumo: ['golem-head', RED],
  juexing: ['third-eye', '#c77df5'],
  kaifu: ['firework-rocket', RED],
  kefu: ['talk', JADE],
  kuafu: ['portal', BLUE],
  kuafufuben: ['dungeon-gate', BLUE],
  lianbao: ['cauldron', JADE],
  libao: ['present', RED],
  lieming: ['star-swirl', '#c77df5'],
  lingbao: ['floating-crystal', JADE],
  denglong: ['asian-lantern', RED],
  dongwa: ['socks', RED],
  lingfu: ['scroll-unfurled', GOLD],
  longhun: ['dragon-head', RED],
  mail: ['envelope', GOLD],
  map: ['treasure-map', '#e0a868'],
  message: ['chat-bubble', JADE],
  mode_0_: ['peace-dove', JADE],
  mode_1_: ['scales', GOLD],
  mode_2_: ['tower-flag', BLUE],
  mode_4_: ['crossed-swords', RED],
  mode_5_: ['portal', '#f08ab0'],
  mode_14_: ['team-idea', '#f0a050'],
  monster: ['wolf-head', RED],
  msg: ['chat-bubble', JADE],
  mubiao: ['bullseye', RED],
  neigong: ['meditation', BLUE],
  npc: ['person', JADE],
  pk: ['crossed-swords', RED],
  paihang: ['trophy-cup', GOLD],
  player: ['person', JADE],
  qianghua: ['anvil'],
  qiling: ['spectre', JADE],
  qiri: ['sunrise', GOLD],
  rank: ['trophy-cup', GOLD],
  recharge: ['gold-stack', GOLD],
  recycle: ['recycle', JADE],
  recyle: ['recycle', JADE],
  red: ['plain-circle', RED],
  ronglu: ['furnace', RED],
  set: ['cog', GREY],
  shachengjuezhan: ['castle', RED],
  shejiao: ['three-friends', JADE],
  shenbing: ['winged-sword', GOLD],
  shenghui: ['podium-winner', GOLD],
  shengshou: ['tiger-head', '#f0a050'],
  shenji: ['bloody-sword', RED],
  shenmo: ['evil-wings', '#c77df5'],
  shenquan: ['fist', GOLD],
  shenzhu: ['thor-hammer', GOLD],
  shenzhuang: ['breastplate', GOLD],
  shizhuang: ['robe', '#f08ab0'],
  shop: ['shop', GOLD],
  shoucang: ['star-medal', GOLD],
  shuangdan: ['pine-tree', JADE],
  skill: ['spell-book', BLUE],
  star: ['round-star', GOLD],
  task: ['scroll-quill', '#e0a868'],
  team: ['team-idea', JADE],
  tehui: ['price-tag', RED],
  tequan: ['crown', GOLD],
  tianguan: ['temple-gate', GOLD],
  tianming: ['cultist', '#c77df5'],
  tisheng: ['upgrade', JADE],
  tongtianta: ['pagoda', BLUE],
  touzi: ['money-stack', GOLD],
  track: ['compass', JADE],
  tujian: ['secret-book', '#c77df5'],
  tumo: ['crowned-skull', RED],
  veredi: ['all-seeing-eye', GOLD],
  vip: ['crown', GOLD],
  wing: ['feathered-wing', BLUE],
  xianqi: ['magic-lamp', JADE],
  xianshi: ['hourglass', GOLD],
  xingxiu: ['star-formation', BLUE],
  xinchun: ['asian-lantern', RED],
  xingyun: ['clover', JADE],
  xiulian: ['meditation', JADE],
  xuanbing: ['crystal-cluster', BLUE],
  xunbao: ['open-chest', GOLD],
  xunzhang: ['medal', GOLD],
  yaoqing: ['shaking-hands', '#f0a050'],
  yuanshen: ['lotus', '#f08ab0'],
  yuxi: ['stone-block', JADE],
  zanzhu: ['hand-of-god', GOLD],
  zhandun: ['checked-shield', BLUE],
  zhanling: ['flying-flag', RED],
  zhanling_hf: ['star-flag', RED],
  zhanpan: ['cartwheel', GOLD],
  zhuanpan: ['cartwheel', GOLD],
  zhuansheng: ['yin-yang', JADE],
  zhuangbei: ['breastplate'],
  zhuzai: ['crowned-skull', RED],
  zudui: ['team-idea', JADE],
  zuji: ['footprint', BLUE],
}

/** Skills by their base id; levels and the small and round forms share the picture. */
const skills: Record<string, readonly [icon: string, color: string]> = {
  10000: ['spinning-sword', GOLD],
  10010: ['crescent-blade', '#a9dcf5'],
  10020: ['charging-bull', '#f0a050'],
  10030: ['piercing-sword', GOLD],
  10040: ['flaming-claw', RED],
  10050: ['dragon-spiral', JADE],
  10060: ['enrage', '#f0705a'],
  15000: ['aura', '#9fe8d8'],
  10070: ['grab', GOLD],
  10080: ['shield-reflect', '#a9dcf5'],
  11000: ['focused-lightning', BLUE],
  11010: ['fire-ray', '#8fe8f0'],
  11020: ['firewall', RED],
  11030: ['magic-shield', JADE],
  11040: ['frozen-orb', '#a9dcf5'],
  11050: ['burning-meteor', '#f0a050'],
  11060: ['thunder-struck', '#c77df5'],
  11070: ['vortex', '#8fe8f0'],
  11080: ['soul-vessel', '#c77df5'],
  12000: ['fire-spell-cast', '#f0a050'],
  12010: ['poison-gas', '#9be05a'],
  12020: ['invisible', '#cfd8d8'],
  12030: ['energy-sword', BLUE],
  12040: ['tiger-head', GOLD],
  12050: ['lightning-dome', '#8fb8ff'],
  12060: ['rear-aura', '#c77df5'],
  12080: ['beams-aura', GOLD],
  12090: ['manacles', '#c77df5'],
  14000: ['star-swirl', BLUE],
  15001: ['soul-vessel', '#c77df5'],
  19000: ['lotus-flower', RED],
}

/** Who has a face: players by job and sex ("head_0_1"), monsters and pets by their model ("headicon/601101"). */
const heads = import.meta.glob<string>('/content/figures/head/*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
})
const headOf = (stem: string): string | undefined =>
  heads[`/content/figures/head/${stem.replace(/^head_(\d)_(\d)$/, '$1$2')}.webp`]

const vocabulary = Object.keys(words).sort((a, b) => b.length - a.length)

function look([icon, color]: readonly [icon: string, color?: string]): Look {
  return { icon, color }
}

export function findPicture(name: string): Look {
  const [, folder = '', stem = ''] = /^(?:.*?([^/]+)\/)?([^/?]*?)(?:\.\w+)?(?:\?.*)?$/.exec(name) ?? []
  const known = names[stem]
  if (known) return known
  // cards show whom they are about
  const hasFace = /^(headicon|itemicon|tujian)$/.test(folder) || stem.startsWith('head_')
  const head = hasFace ? headOf(stem) : undefined
  if (head) return { image: head }
  if (/^(itemicon|equipicon|recharge|baojian)$/.test(folder)) return lookOfThing(stem)
  if (folder === 'prize') return lookOfThing(stem, true)
  // skills that come with a thing have icons of their own, and so have grades of cards
  if (/^(skillicon|family|tujian)$/.test(folder) && /^(?!default)[a-z]+(-[a-z]+)*$/.test(stem))
    return { icon: stem, color: GOLD }
  const skill = skills[stem.slice(0, 5)] ?? skills[`${stem.slice(0, 4)}0`]
  if (skill && /^1[0-2459]\d{3,6}(_([js]|t\d))?$/.test(stem)) return look(skill)
  const small = stem.toLowerCase()
  const word = vocabulary.find(w => small.includes(w))
  if (word) return look(words[word] ?? ['help'])
  // signs that the tables put into a name can be read as they are
  const signs = stem.replace(/[^\u4e00-\u9fff]/g, '').slice(0, 4)
  return signs ? { text: signs } : {}
}
