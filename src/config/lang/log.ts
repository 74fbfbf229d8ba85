// Lines of the message log: what the player has spent and gained.
const gained = '<color=#64ea1a>获得：</color>'
const gain = (color: string, name: string): string => `${gained}<color=${color}>${name}%s</color>`

const yellow = '#fbe047'
const red = '#ff0202'
const orange = '#ff9600'

export const log = {
  pc_consumegold1: '消耗灵符%s',
  pc_consumegold2: '消耗绑定灵符%s',
  pc_consumemoney1: '消耗元宝%s',
  pc_consumemoney2: '消耗绑定元宝%s',
  pc_consumerongyubi1: '消耗荣誉%s',
  pc_consumebanggong: '消耗行会贡献%s',
  pc_consumeweiming1: '消耗威名%s',
  pc_consumeyuanli1: '消耗元力%s',
  pc_consumegold_st: '消耗灵符%s提升元素神通',
  pc_consumeitem_st: '消耗%s提升元素神通',

  pc_getitem: gained,
  pc_getequip: gain(orange, '装备'),
  pc_getgold1: gain(red, '灵符'),
  pc_getgold2: gain(red, '绑定灵符'),
  pc_getmoney1: gain(yellow, '元宝'),
  pc_getmoney2: gain(yellow, '绑定元宝'),
  pc_getrongyubi1: gain(orange, '荣誉'),
  pc_getbanggong: gain(orange, '行会贡献'),
  pc_getweiming: gain(orange, '威名'),
  pc_getlingqi: gain(orange, '灵气'),
  pc_getlingqi1: gain(orange, '绑定灵气'),
  pc_getlhexp: gain(orange, '龙魂经验'),
  pc_getshexp: gain(orange, '神魂经验'),
  pc_getyuansuexp: gain(orange, '元素经验'),
  pc_juling: gain(orange, '聚灵'),
} as const
