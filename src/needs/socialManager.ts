import { need } from '../engine/needs'

export const socialManager = need('social', {
  /** The player's own team, by the ids of its members. */
  teamList: (): ReadonlyMap<string, unknown> => new Map(),
  /** A friend has another name. */
  updateFriendName: (_id: string, _name: string): void => {},
  /** A member of the team has another name. */
  updateTeamPlayerName: (_id: string, _name: string): void => {},
  /** A friend has another guild. */
  updateFriendGuildName: (_id: string, _guild: string): void => {},
  /** A member of the team has another guild. */
  updateTeamPlayerGuildName: (_id: string, _guild: string): void => {},
})
