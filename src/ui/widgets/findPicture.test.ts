import { expect, test } from 'vitest'
import { findPicture } from './findPicture'

test.each([
  ['main_yuanbao', { image: expect.stringContaining('item/gold-stack.webp') }],
  ['itemicon/health-potion.png', { icon: 'health-potion' }],
  [
    'https://img.example/a/equipicon/rune-sword.png?v=3',
    { image: expect.stringContaining('item/rune-sword.webp') },
  ],
  // a quality without its own picture
  ['equipicon/anvil_3.png', { icon: 'anvil' }],
  ['itemicon/20001.png', { text: '宝' }],
  ['skill/10030_j.png', { image: expect.stringContaining('item/skill_10030.webp') }],
  // a button of the main screen on phones, on the desktop and among the activities
  ['main_boss', { image: expect.stringContaining('button/boss.webp') }],
  ['boss_hover', { image: expect.stringContaining('button/boss.webp') }],
  ['iconactivity/boss.png', { image: expect.stringContaining('button/boss.webp') }],
  ['so_qianghua', { icon: 'anvil' }],
  // the longer word decides
  ['so_baoshita', { icon: 'crystal-shrine' }],
  ['title/屠龙勇士.png', { text: '屠龙勇士' }],
  ['head_0_1', { image: expect.stringContaining('head/01.webp') }],
  ['headicon/601101.png', { image: expect.stringContaining('head/601101.webp') }],
  // a card shows a creature in the frame of its grade
  [
    'itemicon/602101-1b',
    {
      image: expect.stringContaining('head/602101.webp'),
      frame: expect.stringContaining('item/card-1b.webp'),
    },
  ],
  ['tujian/card-1.png', { image: expect.stringContaining('prize/card-1.webp') }],
  ['xyz_12', {}],
])('finds a picture for %s', (name, look) => {
  expect(findPicture(name)).toMatchObject(look)
})
