import { expect, test } from 'vitest'
import { parseRichText } from '../engine/richText'
import { HtmlUtils } from './HtmlUtils'

/** The parameter of the only link in a text. */
const parameterOf = (html: string) => {
  const [link, ...otherPieces] = parseRichText(html)
  expect(otherPieces).toEqual([])
  expect(link?.look.link?.handler).toBe('_onRichClick')
  return JSON.parse(link?.look.link?.parameter ?? '')
}

test('builds valid markup when functions are nested', () => {
  const red = HtmlUtils.setColor(7, 'ff0202', 30)
  expect(red).toBe('<size=30><color=#ff0202>7</color></size>')
  expect(HtmlUtils.addOutline(HtmlUtils.addUnderline(red))).toBe(
    `<outline color=#000000 width=2><u>${red}</u></outline>`,
  )
  expect(HtmlUtils.scaleHtmlText(red, 2)).toContain('<size=60>')
})

test("keeps a click's parameter unchanged, whatever it contains", () => {
  const command = ['open', `a'b"c<d>&lt;\\`]
  expect(parameterOf(HtmlUtils.addLinkHtml('去', command, '#fff4e4'))).toEqual(command)
  expect(parameterOf(HtmlUtils.addClickHtml("x'><on>", '去'))).toEqual({ type: 'tv', data: "x'><on>" })
  expect(parameterOf(HtmlUtils.addLinkHtml('去', null, '#fff4e4'))).toEqual([])
})

test('shows an escaped name as it is, without creating a tag', () => {
  const name = `<on click='_onRichClick' param='["open"]'>&lt;`
  expect(parseRichText(HtmlUtils.escape(name))).toEqual([{ text: name, look: {} }])
})
