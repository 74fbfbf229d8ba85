import { rows } from '../rows'

export default rows('TrapCfg', { points: { buff: 'BuffCfg' } }, [
  {
    // the mage's wall of fire
    id: 'huoqiang',
    bottomEffectLoop: 110202,
    effectTime: 12_000,
    disType: 0,
    mainAttrScopePars: [[], ['yx'], [1, 0], [1], [12, 0]],
    hitTopEffect: [[1, 110203]],
    first: 500,
    every: 1_000,
    times: 12,
    power: 0.45,
  },
  {
    // a boss's fire, which is wider: step out of it
    id: 'huohai',
    bottomEffectLoop: 110202,
    effectTime: 6_000,
    disType: 1,
    mainAttrScopePars: [[], ['yx'], [2, 2], [1], [20, 0]],
    hitTopEffect: [[1, 110203]],
    first: 1_000,
    every: 1_000,
    times: 5,
    power: 0.6,
  },
  {
    // the ground that will break: whoever sees it has a moment to step aside
    id: 'jiandi',
    bottomEffectLoop: 300602,
    effectTime: 1_600,
    disType: 1,
    mainAttrScopePars: [[], ['yx'], [2, 2], [1], [20, 0]],
    hitTopEffect: [[1, 100503]],
    topDeathEffect: [[2, 300603]],
    first: 1_600,
    every: 1_000,
    times: 1,
    power: 2.4,
    push: 2,
  },
])
