import { rows } from '../rows'

/** Attack modes: peace, the wicked, other guilds, everybody, other teams. */
export const pkmodes = [0, 1, 2, 4, 14]

export default rows('MapCfg', [
  {
    id: 'm1011',
    name: '青石城',
    resId: '1011',
    music: 'city',
    pkmodes,
    enterX: 60,
    enterY: 66,
    transferId: 't1011',
    canfly: 1,
    canFlyOut: 1,
    nohangup: 1,
    index: 1,
    useHuichengFu: 0,
  },
  {
    id: 'm3011',
    name: '幽冥洞',
    resId: '3011',
    pkmodes,
    enterX: 30,
    enterY: 54,
    isSpecial: 1,
    canfly: 0,
    canFlyOut: 0,
    useRandomFu: 1,
    isShowExitBtn: 1,
    index: 3,
    hideActiveBtn: 1,
    hangupPoints: [
      [30, 44],
      [18, 34],
      [42, 32],
      [30, 18],
    ],
  },
  {
    id: 'm201',
    name: '九霄城',
    resId: '201',
    music: 'city',
    pkmodes,
    enterX: 40,
    enterY: 50,
    transferId: 't201',
    iscross: 1,
    canfly: 1,
    canFlyOut: 1,
    nohangup: 1,
    index: 4,
  },
])
