import { expect, test } from 'vitest'
import { getSubActiviyDesc, JINGJI_ACT_NAME } from './growth'

const { JINGJI_CHIBANG, JINGJI_ZUJI, JINGJI_LONGHUN, JINGJI_ZHUANSHENG } = JINGJI_ACT_NAME

test.each<[race: string, values: (string | number)[], target: string, own: string]>([
  // wings: the stage, and the number of all stars, from which the text is made; stage 0 is a player without wings
  [JINGJI_CHIBANG, [0, 0], '1阶0星', '0星'],
  [JINGJI_CHIBANG, [3, 25], '3阶5星', '3阶5星'],
  // footprints: the number of all stars, maybe after the stage
  [JINGJI_ZUJI, [20], '2阶10星', '2阶10星'],
  [JINGJI_ZUJI, [2, 11], '2阶1星', '2阶1星'],
])(
  'in the race %s the values %j read %s as a target, and %s as the player’s own progress',
  (race, values, target, own) => {
    expect(getSubActiviyDesc(race, values, '%s阶%s星')).toBe(target)
    expect(getSubActiviyDesc(race, values, '%s', { isOwn: true })).toBe(own)
  },
)

test('values without stars are shown as plain numbers', () => {
  expect(getSubActiviyDesc(JINGJI_ZHUANSHENG, ['3'], '%s转')).toBe('3转')
  // a player without progress
  expect(getSubActiviyDesc(JINGJI_LONGHUN, [''], '%s级')).toBe('0级')
})
