import { expect, test } from 'vitest'
import { SoundName } from '../../src/core/AudioManager'
import { table } from '../tables'
import packSounds from './sound'

test('every map has music', () => {
  expect(table('MapCfg').filter(({ music }) => !music)).toEqual([])
})

test('every sound that the game or a table names exists', () => {
  const files = new Set<string>()
  packSounds({ add() {}, file: path => files.add(path) })
  const named = [
    ...Object.values(SoundName),
    ...table('SkillCfg').flatMap(skill => skill.sound ?? []),
    ...table('MapCfg').flatMap(({ music }) => music ?? []),
  ]
  expect([...new Set(named)].filter(name => !files.has(`sound/${name}.mp3`))).toEqual([])
})
