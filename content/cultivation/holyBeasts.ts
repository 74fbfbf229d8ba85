// The four holy beasts (圣兽): the star that brings each of them, and the skill of its four pieces of gear.

interface Beast {
  name: string
  /** The model of the beast. */
  figure: number
  icon: string
  color: string
  /** The star at which the beast joins the player. */
  from: number
  skill: string
  /** The attribute of the skill, and its value for each tier of the gear. */
  magic: string
  gain: number
  desc(gain: number): string
}
const percent = (part: number): string => `${Math.round(part * 1000) / 10}%`

export const beasts: readonly Beast[] = [
  {
    name: '青龙',
    figure: 602181,
    icon: 'spiked-dragon-head',
    color: '#6fe0b0',
    from: 0,
    skill: '龙吟',
    magic: 'baoJiRate',
    gain: 0.005,
    desc: gain => `暴击率提高${percent(gain)}`,
  },
  {
    name: '白虎',
    figure: 605202,
    icon: 'tiger-head',
    color: '#f0f4ff',
    from: 10,
    skill: '虎啸',
    magic: 'attackSpeedRate',
    gain: 0.01,
    desc: gain => `攻击速度提高${percent(gain)}`,
  },
  {
    name: '朱雀',
    figure: 602225,
    icon: 'eagle-emblem',
    color: '#ff9a6a',
    from: 20,
    skill: '焚羽',
    magic: 'mingZhongValue',
    gain: 2,
    desc: gain => `命中提高${gain}`,
  },
  {
    name: '玄武',
    figure: 602187,
    icon: 'tortoise',
    color: '#8ab8ff',
    from: 30,
    skill: '玄甲',
    magic: 'shanBiValue',
    gain: 1,
    desc: gain => `闪避提高${gain}`,
  },
]
/** How many pieces of gear each beast has. */
export const PIECES = 4
