// Characters whom the server plays, so that nobody is alone.
import { spawns } from '../../content/maps/index'
import { row, table } from '../../content/tables'
import type { JOB } from '../../src/config/enums'
import { feature } from '../feature'
import { Bot, spotOn } from '../world/Bot'
import type { Cell } from '../world/cells'
import { entrance, home } from '../world/maps'
import type { Region } from '../world/Region'

const hunters = [
  '这里的怪好多，一起打吗？',
  '刚才捡到一件好东西！',
  '小心牛魔将，地上发红就快跑。',
  '药快用完了，谁有回春丹？',
  '再练两级就能学新技能了。',
  '毒蛛那边经验不错。',
]
const townspeople = [
  '有人去落霞原吗？',
  '铁匠铺在城西，别走错了。',
  '今天天气真好。',
  '新来的吧？先去猎户营地那边练练。',
  '晚上篝火边见！',
  '幽冥洞十二级就能进了。',
]

let made = 0

export default feature({
  opened(region) {
    const { bots } = region.game.settings
    const grounds = spawns.filter(
      ({ map, template, back }) => map === region.map && back && row('MonsterCfg', template),
    )
    if (region.map === home)
      for (let i = 0; i < bots / 2; i++) join(region, entrance(home), 1 + i * 3, townspeople)
    else
      for (const [i, ground] of grounds.entries())
        if (i % Math.ceil((grounds.length * 2) / (bots || 1)) === 0)
          join(region, ground, (row('MonsterCfg', ground.template)?.lv ?? 1) + 2, hunters)
  },
})

function join(region: Region, ground: Cell, lv: number, words: string[]): void {
  const { game } = region
  const { random } = game.settings
  // the columns are of different lengths
  const any = (column: readonly string[]): string => {
    const words = column.filter(word => word !== '')
    return words[Math.floor(random() * words.length)] ?? ''
  }
  const sex = random() < 0.5 ? 0 : 1
  const parts = table('UserName1Data')
  const given = parts.map(row => (sex ? row.man : row.woman))
  const name = any(parts.map(row => row.firstName)) + any(given) || '无名'
  const bot = new Bot(
    game,
    {
      ...{ id: `${game.server.id}b${++made}`, account: '', name, job: Math.floor(random() * 3) as JOB, sex },
      ...{ lv, exp: 0, created: game.date(), map: region.map, x: ground.x, y: ground.y },
    },
    words,
  )
  region.put(bot, spotOn(region, ground, { x: 8, y: 6 }))
}
