import { afterEach, expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { hear, useFeatures } from '../../core/features.fixture'
import { pass, useFakeServer } from '../../core/net/net.fixture'
import UIManager from '../../ui/panels/UIManager'
import island from './feature'

useFakeServer()
useFeatures(island)
afterEach(() => {
  UIManager.instance = null
})

test('a bubble leads to where the island calls now, and goes two minutes after the last call', () => {
  // a second call of a kind keeps the bubble that is there, with its click
  let click: (() => void) | undefined
  const opened: unknown[] = []
  UIManager.instance = {
    addTipsByShortcutBtn: (_type: unknown, onClick: () => void) => (click ??= onClick),
    removeTipsShortcutBtn: () => (click = undefined),
    showOrHidePanel: (_panel: string, { pars }: { pars: unknown }) => opened.push(pars),
  } as unknown as UIManager
  hear(ProtoId.S_474, { x: 10, y: 20 })
  pass(100)
  hear(ProtoId.S_474, { x: 30, y: 40 })
  pass(100)
  click?.()
  expect(opened).toEqual([['m18011', '30', '40']])
  pass(21)
  expect(click).toBeUndefined()
})
