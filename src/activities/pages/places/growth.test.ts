import { expect, test } from 'vitest'
import { getSubActiviyDesc, JINGJI_ACT_NAME } from './growth'

const { JINGJI_CHIBANG, JINGJI_ZUJI, JINGJI_LONGHUN, JINGJI_ZHUANSHENG } = JINGJI_ACT_NAME

test.each<[contest: string, values: (string | number)[], condition: string, own: string]>([
  [JINGJI_CHIBANG, [0, 0], '1阶0星', '0星'],
  [JINGJI_CHIBANG, [1, 25], '3阶5星', '3阶5星'],
  [JINGJI_ZUJI, [20], '2阶10星', '2阶10星'],
  [JINGJI_ZUJI, [9, 11], '2阶1星', '2阶1星'],
])(
  'in %s the values %j read %s as a target, and %s as the player’s own',
  (contest, values, condition, own) => {
    expect(getSubActiviyDesc(contest, values, '%s阶%s星')).toBe(condition)
    expect(getSubActiviyDesc(contest, values, '%s', { isOwn: true })).toBe(own)
  },
)

test('values without stars are shown as plain numbers', () => {
  const read = (contest: string, value: string) => getSubActiviyDesc(contest, [value], '%s转')
  expect(read(JINGJI_ZHUANSHENG, '3')).toBe('3转')
  expect(read(JINGJI_LONGHUN, '')).toBe('0转')
})
