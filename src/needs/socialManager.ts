// Calls that the room `social` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

export interface TeamMember {
  readonly id: string
  readonly name: string
  readonly lv: number
  /** A `JOB`. */
  readonly vocation: number
  /** 0 leads the team. */
  readonly teamLead: number
  readonly curHp: number
  readonly maxHp: number
  readonly curMp: number
  readonly maxMp: number
  readonly isOnLine: boolean | number
}

export const socialManager = need('social', {
  /** The player's own team, by the ids of its members. */
  teamList: (): ReadonlyMap<string, TeamMember> => new Map(),
  /** A friend has another name. */
  updateFriendName: (_id: string, _name: string): void => {},
  /** A member of the team has another name. */
  updateTeamPlayerName: (_id: string, _name: string): void => {},
  /** A friend has another guild. */
  updateFriendGuildName: (_id: string, _guild: string): void => {},
  /** A member of the team has another guild. */
  updateTeamPlayerGuildName: (_id: string, _guild: string): void => {},
})
