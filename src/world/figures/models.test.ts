import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { type ModelFrames, PREVIEW } from '../../engine/frames'
import { packModel, unpackModel } from './models'

const figures = new URL('../../../content/figures/', import.meta.url)

// a player, a monster, a weapon, an effect, and another monster
test.each(['cloth/2411', 'cloth/601102', 'weapon/3101', 'effect/51', 'cloth/602101'])(
  '%s is the same after packing and unpacking',
  name => {
    const model = JSON.parse(readFileSync(new URL(`${name}.json`, figures), 'utf8')) as ModelFrames
    const packed = JSON.stringify(packModel(model))
    expect(unpackModel(JSON.parse(packed))).toEqual(model)
    expect(packed.length).toBeLessThan(JSON.stringify(model).length)
  },
)

test('frames are packed with their places only if their sheet isn’t arranged in rows', () => {
  const wolf = JSON.parse(readFileSync(new URL('cloth/601102.json', figures), 'utf8')) as ModelFrames
  // `arrangeInRows` would put the only frame of a sheet at (0, 0)
  const preview = { sheet: 'crowd', dirs: [[{ x: 500, y: 300, w: 9, h: 9, dx: -4, dy: -9 }]] }
  wolf.actions[PREVIEW] = preview
  const packed = packModel(wolf)
  expect(packed.frames.columns.x?.filter(x => x !== null)).toEqual([500])
  expect(unpackModel(packed)).toEqual(wolf)
})
