// Queries and requests for the player's immortal artifacts (仙器).
import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { canStep } from '../../cultivation/growth/growing'
import { artifactStars } from './track'

/** Whether the player can pay for the next star of an artifact; without a type, of any artifact. */
export const checkXianQiRed = (type?: number): boolean =>
  type === undefined
    ? rows('XianQiListCfg').some(artifact => checkXianQiRed(artifact.type))
    : canStep(artifactStars, `${type}`)

/** Asks the server for an artifact's next star. */
export const raiseStar = (type: number): void => NetAPI.sendMsg(ProtoId.C_320, { branch: type })
