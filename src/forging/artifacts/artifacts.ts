// The player's immortal artifacts.
import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { canStep } from '../../cultivation/growth/growing'
import { artifactStars } from './track'

/** An artifact can be raised with what the player has; without a type, any of them. */
export const checkXianQiRed = (type?: number): boolean =>
  type === undefined
    ? rows('XianQiListCfg').some(one => checkXianQiRed(one.type))
    : canStep(artifactStars, `${type}`)

export const raise = (type: number): void => NetAPI.sendMsg(ProtoId.C_320, { branch: type })
