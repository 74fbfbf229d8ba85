// Characters whom the server plays, so that nobody is alone.
import { spawns } from '../../content/maps/index'
import { row, table } from '../../content/tables'
import type { JOB } from '../../src/config/enums'
import { feature } from '../feature'
import type { Game } from '../Game'
import { Bot, spotOn } from '../world/Bot'
import type { Cell } from '../world/cells'
import { entrance, home } from '../world/maps'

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

/** What one of them is for good: whoever has made a friend finds him again after a restart. */
export interface Person {
  /** The map, and which of its places. */
  home: string
  name: string
  job: JOB
  sex: number
  lv: number
}
declare module '../Store' {
  interface Kept {
    /** The characters whom the server plays, by their ids. */
    people?: Record<string, Person>
  }
}

interface Home {
  ground: Cell
  lv: number
  words: readonly string[]
}

export default feature({
  opened(region) {
    const { game, map } = region
    const homes = homesOn(game, map)
    for (const [i, [id, { name, job, sex, lv }]] of peopleOf(game, map).entries()) {
      const { ground, words } = homes[i] ?? { ground: entrance(map), words: [] }
      const who = { id, account: '', name, job, sex, lv, exp: 0, created: game.date() }
      const bot = new Bot(game, { ...who, map, x: ground.x, y: ground.y }, words)
      region.put(bot, spotOn(region, ground, { x: 8, y: 6 }))
    }
  },
})

/** Who lives on a map, whether or not anybody has been there yet. */
export function peopleOf(game: Game, map: string): [id: string, person: Person][] {
  const people = (game.store.kept.people ??= {})
  return homesOn(game, map).map(({ lv }, i) => {
    const home = `${map}_${i}`
    const known = Object.entries(people).find(([, person]) => person.home === home)
    if (known) return known
    const id = `${game.server.id}b${String(Object.keys(people).length + 1).padStart(6, '0')}`
    const person = { home, lv, ...born(game) }
    people[id] = person
    return [id, person]
  })
}

/** In the city newcomers stand beside those who know the world. */
function homesOn(game: Game, map: string): Home[] {
  const { bots } = game.settings
  if (!bots) return []
  if (map === home)
    return Array.from({ length: Math.ceil(bots / 2) }, (_, i) => ({
      ground: entrance(home),
      lv: i % 2 ? 31 + i * 4 : 1 + i * 3,
      words: townspeople,
    }))
  const grounds = spawns.filter(one => one.map === map && one.back && row('MonsterCfg', one.template))
  return grounds.flatMap((ground, i) =>
    i % Math.ceil((grounds.length * 2) / bots) === 0
      ? { ground, lv: (row('MonsterCfg', ground.template)?.lv ?? 1) + 2, words: hunters }
      : [],
  )
}

/** Somebody with a name that nobody has. */
function born({ store, settings: { random } }: Game): Pick<Person, 'name' | 'job' | 'sex'> {
  // the columns are of different lengths
  const any = (column: readonly string[]): string => {
    const words = column.filter(word => word !== '')
    return words[Math.floor(random() * words.length)] ?? ''
  }
  const sex = random() < 0.5 ? 0 : 1
  const parts = table('UserName1Data')
  const given = parts.map(row => (sex ? row.man : row.woman))
  const { roles, people = {} } = store.kept
  const taken = new Set([...Object.values(roles), ...Object.values(people)].map(one => one.name))
  let name = ''
  for (let tries = 0; tries < 20 && (!name || taken.has(name)); tries++)
    name = any(parts.map(row => row.firstName)) + any(given) || '无名'
  return { name, job: Math.floor(random() * 3) as JOB, sex }
}
