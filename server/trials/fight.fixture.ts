// A game master on an empty map, where tests control the time.
import { ProtoId } from '../../protocol/ids'
import { JOB } from '../../src/config/enums'
import { type Client, type Running, startServer } from '../client.fixture'
import type { Fighter } from '../world/Fighter'
import type { Monster } from '../world/Monster'
import type { Player } from '../world/Player'

/** Maps by the ids of their rows in `MapCfg`. The city where players begin is `home` in `world/maps.ts`. */
export const MAP = {
  /** 落霞原, the first hunting ground */
  firstGround: 'm1021',
  /** 幽冥洞, a cave of which each player gets a private copy */
  privateCave: 'm3011',
  /** 九霄城, the city where players of several servers meet */
  crossServerCity: 'm201',
} as const

/** Monsters to fight with, by the ids of their rows in `MonsterCfg`. */
export const MONSTER = {
  /** 灰狼, level 1 */
  wolf: '102101',
  /** 小妖, level 3 */
  imp: '102102',
  /** 树妖, level 7 */
  treeSpirit: '102106',
  /** 骷髅兵, level 9 */
  skeleton: '102107',
  /** 牛魔将, a boss of level 10 */
  oxGeneral: '102201',
  /** 黑鬃猪王, an elite of level 11 that attacks players by itself */
  boarKing: '103111',
} as const

/** Skills at their first level, by the ids of their rows in `SkillCfg`. `atLevel` has the other levels. */
export const SKILL = {
  /** 破风斩, the basic attack of warriors */
  slash: '10000001',
  /** 半月斩 hits all enemies in front of the warrior. */
  halfMoon: '10010001',
  /** 野蛮冲撞 pushes its target away by two cells. */
  push: '10020001',
  /** 贯日刺 hits the three cells in front of the warrior. */
  thrust: '10030001',
  /** 烈焰斩 burns its target. */
  flameSlash: '10040001',
  /** 旋龙舞 hits all enemies next to the warrior. */
  whirl: '10050001',
  /** 战神怒 raises the warrior's attack. */
  rage: '10060001',
  /** 擒龙手 pulls a distant target to the warrior. */
  pull: '10070001',
  /** 灵火符, the basic attack of taoists */
  talisman: '12000001',
  /** 施毒术 poisons its target. */
  poison: '12010001',
  /** 隐身术 hides the taoist from monsters. */
  hide: '12020001',
  /** 召唤神兽 summons a tiger. */
  summonTiger: '12040001',
  /** 紫气东来 heals the taoist and his friends. */
  heal: '12060001',
  /** 撕咬, the basic attack of monsters */
  bite: '30000001',
} as const

const LEVEL_DIGITS = 3
/** The id of a skill without its level, by which `role.skills` and game masters' commands name it. */
export const withoutLevel = (skill: string): string => skill.slice(0, -LEVEL_DIGITS)
/** The row of a skill at another level: the id of a row ends with its level in three digits. */
export const atLevel = (skill: string, level: number): string =>
  withoutLevel(skill) + String(level).padStart(LEVEL_DIGITS, '0')

/** Sets the level of a player's skill, and how much he has practised it there. */
export function learn({ role }: Player, skill: string, lv: number, exp = 0): void {
  role.skills = { ...role.skills, [withoutLevel(skill)]: { lv, exp } }
}

/** The types of hits that do more than damage, as clients know them. */
export const HIT_TYPE = { pushed: 3, strikesBack: 4, pulled: 5 } as const
/** The direction in which the game master looks when he uses a skill: to the right. */
export const LOOKS_RIGHT = 2

/** The way to revive at a safe place of the map, in the request C_616. */
export const REVIVE_SAFELY = 1

interface Fight extends Running {
  gm: Client
  player: Player
  /** Lets time pass turn by turn. */
  pass(ms: number): void
  /** Types a line into the game master's console. */
  say(line: string): void
  monster(id: string, x: number, y: number): Monster
  /** Spawns a monster that does nothing. */
  dummy(id: string, x: number, y: number): Monster
  /** Uses a skill, on the game master himself without a target. `others` are the ids of further targets. */
  use(skill: string, target?: Fighter, others?: string[]): void
}

/** Starts a server with a game master, who stands at the cell 50,50 of the city. */
export async function startFight(job = JOB.ZHANSHI): Promise<Fight> {
  const running = await startServer()
  const { server, clock, connect } = running
  const gm = await connect()
  await gm.ask(ProtoId.C_1, { accountId: 'gm', serverId: 's1' })
  gm.id = (await gm.ask(ProtoId.C_10, { name: 'gm', job })).id
  gm.send(ProtoId.C_2, { id: gm.id })
  await gm.frame(ProtoId.S_2)
  const player = server.game.players.get(gm.id)
  const { region } = player ?? {}
  if (!player || !region) throw new Error('not in the world')
  player.shift({ x: 50, y: 50 })
  await gm.quiet()
  return {
    ...running,
    gm,
    player,
    pass(ms) {
      for (let left = ms; left > 0; left -= 100) {
        clock.time += Math.min(left, 100)
        server.game.turn()
      }
    },
    say: line => gm.send(ProtoId.C_13, { line }),
    monster: (id, x, y) => region.spawn(id, { x, y }),
    dummy: (id, x, y) => Object.assign(region.spawn(id, { x, y }), { turn() {} }),
    use(skill, target, others = []) {
      const aim = target ?? player
      gm.send(ProtoId.C_601, {
        skillId: skill,
        mapId: region.map,
        angle: LOOKS_RIGHT,
        currentX: player.x,
        currentY: player.y,
        list: others,
        targetX: aim.x,
        targetY: aim.y,
        targetId: target?.id ?? '',
      })
    },
  }
}
