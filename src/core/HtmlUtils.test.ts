import { expect, test } from 'vitest'
import { HtmlUtils } from './HtmlUtils'

const parameterOf = (html: string) =>
  JSON.parse(/^<on click='_onRichClick' param='([^'<>]*)'>/.exec(html)?.[1] ?? '')

test('builders nest into valid markup', () => {
  const red = HtmlUtils.setColor(7, 'ff0202', 30)
  expect(red).toBe('<size=30><color=#ff0202>7</color></size>')
  expect(HtmlUtils.addOutline(HtmlUtils.addUnderline(red))).toBe(
    `<outline color=#000000 width=2><u>${red}</u></outline>`,
  )
  expect(HtmlUtils.scaleHtmlText(red, 2)).toContain('<size=60>')
})

test('a click parameter survives its tag whatever it holds', () => {
  const command = ['open', `a'b"c<d>&lt;\\`]
  expect(parameterOf(HtmlUtils.addLinkHtml('去', command, '#fff4e4'))).toEqual(command)
  expect(parameterOf(HtmlUtils.addClickHtml("x'><on>", '去'))).toEqual({ type: 'tv', data: "x'><on>" })
  expect(parameterOf(HtmlUtils.addLinkHtml('去', null, '#fff4e4'))).toEqual([])
})

test('an escaped name brings no tag and shows as it was', () => {
  const name = `<on click='_onRichClick' param='["open"]'>&lt;`
  expect(HtmlUtils.escape(name)).not.toMatch(/[<>']/)
  expect(HtmlUtils.unescape(HtmlUtils.escape(name))).toBe(name)
})
