// Strangers: bots that play the players of other servers. They only appear in contests between servers.
import { HIGHEST_LEVEL } from '../../../content/progression'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import { Bot } from '../../world/Bot'
import { entrance, home } from '../../world/maps'
import { perGame } from '../perGame'
import { identityOf } from './bots'

const servers = [
  { id: 's2', name: '碧波城', guild: '听潮阁' },
  { id: 's3', name: '赤霞城', guild: '燎原盟' },
  { id: 's5', name: '玄霜城', guild: '踏雪楼' },
  { id: 's8', name: '紫云城', guild: '摘星会' },
] as const
type Server = (typeof servers)[number]

declare module '../../disk/Store' {
  interface Kept {
    /** The ids of strangers who have been met. */
    strangers?: string[]
  }
}

/** The server that belongs to a stranger's id: "s2x45" has level 45 and comes from s2. */
const originOf = (id: string): Server | undefined => servers.find(server => id.startsWith(`${server.id}x`))

class Stranger extends Bot {
  constructor(game: Game, id: string, lv: number) {
    const { name, sex, job } = identityOf({ id })
    const self = { id, account: '', name, job, sex, lv, exp: 0, created: game.date() }
    super(game, { ...self, ...entrance(home) })
  }
  // a getter, since the base class reads it in its constructor
  override get server(): { id: string; name: string } {
    return originOf(this.id) ?? super.server
  }
  /** The client reads the server's id after the underscore. */
  override get fullName(): string {
    return `kf_${this.server.id}.${this.role.name}`
  }
  override sight() {
    const { entry, ...sight } = super.sight()
    const { id: familyId = '', guild: familyName = '' } = originOf(this.id) ?? {}
    return { ...sight, entry: { ...entry, familyId, familyName } }
  }
  /** Does nothing: a stranger has no home on this server. */
  override follow(): void {}
}

const known = perGame(() => new Map<string, Stranger>())

/** The stranger with that id, if he has been met: he may be on a player's list. Other ids are invalid. */
export function strangerOf(game: Game, id: string): Bot | undefined {
  const wasMet = known(game).has(id) || game.store.kept.strangers?.includes(id)
  const [server = '', lv] = id.split('x')
  return wasMet ? meet(game, server, Number(lv)) : undefined
}

/** The stranger of that server and level, created if necessary. There is one for each level. */
function meet(game: Game, server: string, lv: number): Bot {
  const id = `${server}x${lv}`
  const stranger = known(game).get(id) ?? new Stranger(game, id, lv)
  known(game).set(id, stranger)
  const met = (game.store.kept.strangers ??= [])
  if (!met.includes(id)) met.push(id)
  return stranger
}
/** All strangers in a range of levels, server by server, beginning with a random server. */
export function* strangersBetween(game: Game, from: number, to: number): Generator<Bot> {
  if (!game.settings.bots) return
  const first = Math.floor(game.settings.random() * servers.length)
  for (const { id } of [...servers.slice(first), ...servers.slice(0, first)])
    for (let lv = from; id !== game.server.id && lv <= Math.min(to, HIGHEST_LEVEL); lv++)
      yield meet(game, id, lv)
}

export default feature({
  everySecond(game) {
    for (const one of known(game).values()) one.tend()
  },
})
