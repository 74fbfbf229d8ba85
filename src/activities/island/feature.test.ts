import { afterEach, expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { receive, useFeatures } from '../../core/features.fixture'
import { pass, useFakeServer } from '../../core/net/net.fixture'
import UIManager from '../../ui/panels/UIManager'
import island from './feature'

useFakeServer()
useFeatures(island)
afterEach(() => {
  UIManager.instance = null
})

test('the bubble leads to the place of the newest invitation, and disappears two minutes after it', () => {
  // like the real manager, this one keeps the first click handler while the bubble is there
  let click: (() => void) | undefined
  const opened: unknown[] = []
  UIManager.instance = {
    addTipsByShortcutBtn: (_type: unknown, onClick: () => void) => (click ??= onClick),
    removeTipsShortcutBtn: () => (click = undefined),
    showOrHidePanel: (_panel: string, { pars }: { pars: unknown }) => opened.push(pars),
  } as unknown as UIManager
  receive(ProtoId.S_474, { x: 10, y: 20 })
  pass(100)
  receive(ProtoId.S_474, { x: 30, y: 40 })
  pass(100)
  click?.()
  // the map of the island, and the cell on it
  expect(opened).toEqual([['m18011', '30', '40']])
  pass(21)
  expect(click).toBeUndefined()
})
