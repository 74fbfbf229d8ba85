import { expect, test } from 'vitest'
import { parseRichText } from './richText'

// columns: the marked-up text, and its pieces
test.each([
  [
    '<color=#64ea1a>a</color>b',
    [
      { text: 'a', look: { color: '#64ea1a' } },
      { text: 'b', look: {} },
    ],
  ],
  // colours may be quoted, lack their "#", or have a stray quote
  ["<color='64ea1a'>a</color>", [{ text: 'a', look: { color: '#64ea1a' } }]],
  ["<color=#fff4e4'>a</color>", [{ text: 'a', look: { color: '#fff4e4' } }]],
  // a value that isn't just a colour is ignored
  ['<color=red;top:0>a</color>', [{ text: 'a', look: {} }]],
  // a closing tag also closes the tags inside it that were left open
  [
    '<size=30>a<u>b</size>c',
    [
      { text: 'a', look: { size: 30 } },
      { text: 'b', look: { size: 30, underline: true } },
      { text: 'c', look: {} },
    ],
  ],
  [
    '<outline color=#000000 width=2>a</outline>',
    [{ text: 'a', look: { outline: '#000000', outlineWidth: 2 } }],
  ],
  [
    'a<br/><img src="x"/>',
    [
      { text: 'a', look: {} },
      { text: '\n', look: {} },
      { image: 'x', look: {} },
    ],
  ],
  ["<on click='go' param='1>0'>a</on>", [{ text: 'a', look: { link: { handler: 'go', parameter: '1>0' } } }]],
  // unknown tags are plain text
  ['<script>a</script>&lt;u&gt;', [{ text: '<script>a</script><u>', look: {} }]],
])('splits %s', (markup, pieces) => {
  expect(parseRichText(markup)).toEqual(pieces)
})
