import { expect, test } from 'vitest'
import { parseRichText } from '../engine/richText'
import { format, Lang, langOf } from './Lang'

test('finds the text of a key that is built at run time, or the empty text', () => {
  expect(['pc_pkname14', 'pc_pkname10', 'pc_guishu12', 'placenames', 'toString'].map(langOf)).toEqual([
    '队伍',
    '',
    '',
    '',
    '',
  ])
})

test('fills texts in order, but never fills a value', () => {
  expect(format(Lang.exp_tips, 5, '%s', 90)).toBe(
    '等级:<color=#64ea1a>5级</color>\n当前经验:<color=#00df00>%s</color>\n升级所需经验:90',
  )
  expect(format(Lang.tianguan_enter_desc, 3)).toContain('>3</color>')
  expect(format('%s/%s', 1)).toBe('1/%s')
})

test('shows no tag of any text, even with stray quotes', () => {
  const shown = (value: unknown): string =>
    typeof value === 'string'
      ? parseRichText(value.replaceAll('=%s>', '=#64ea1a>'))
          .map(piece => ('text' in piece ? piece.text : ''))
          .join('')
      : Object.values(value as object)
          .map(shown)
          .join('')
  expect(Object.keys(Lang).filter(key => /[<>]/.test(shown(Lang[key as keyof typeof Lang])))).toEqual([])
  expect(shown(Lang.family_txt1)).toBe('%s捐献了%s%s')
})
