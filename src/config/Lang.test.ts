import { expect, test } from 'vitest'
import { parseRichText } from '../engine/richText'
import { format, Lang, langOf } from './Lang'

test.each([
  ['a text', 'pc_pkname14', '队伍'],
  ['no text', 'pc_pkname10', ''],
  ['a list of texts', 'placenames', ''],
  ['a method that every object has', 'toString', ''],
])('the key of %s, "%s", gives "%s"', (_kind, key, text) => {
  expect(langOf(key)).toBe(text)
})

test('fills placeholders in order, but not those within a value', () => {
  expect(format(Lang.exp_tips, 5, '%s', 90)).toBe(
    '等级:<color=#64ea1a>5级</color>\n当前经验:<color=#00df00>%s</color>\n升级所需经验:90',
  )
  expect(format(Lang.tianguan_enter_desc, 3)).toContain('>3</color>')
  expect(format('%s/%s', 1)).toBe('1/%s')
})

/** What players see of a text, or of all texts in a list or record. */
function shown(value: unknown): string {
  if (typeof value !== 'string')
    return Object.values(value as object)
      .map(shown)
      .join('')
  const withColors = value.replaceAll('=%s>', '=#64ea1a>')
  return parseRichText(withColors)
    .map(piece => ('text' in piece ? piece.text : ''))
    .join('')
}

test('players see no tag of any text', () => {
  const broken = Object.entries(Lang).filter(([, value]) => /[<>]/.test(shown(value)))
  expect(broken).toEqual([])
  // this text has stray quotes in its tags
  expect(shown(Lang.family_txt1)).toBe('%s捐献了%s%s')
})
