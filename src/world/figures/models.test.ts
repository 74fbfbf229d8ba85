import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import type { ModelFrames } from '../../engine/frames'
import { packModel, unpackModel } from './models'

const figures = new URL('../../../content/figures/', import.meta.url)

test.each(['cloth/2411', 'cloth/601102', 'weapon/3101', 'effect/51', 'cloth/602101'])(
  '%s is the same after packing and unpacking',
  name => {
    const model = JSON.parse(readFileSync(new URL(`${name}.json`, figures), 'utf8')) as ModelFrames
    const packed = JSON.stringify(packModel(model))
    expect(unpackModel(JSON.parse(packed))).toEqual(model)
    expect(packed.length).toBeLessThan(JSON.stringify(model).length)
  },
)
