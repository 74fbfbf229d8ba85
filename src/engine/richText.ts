/** The style of a piece of rich text. Colours are "#rrggbb". */
interface TextLook {
  color?: string
  size?: number
  outline?: string
  outlineWidth?: number
  underline?: boolean
  bold?: boolean
  italic?: boolean
  /** The name of a click handler, and the parameter that it receives. */
  link?: { handler: string; parameter: string }
}

export type Piece = { text: string; look: TextLook } | { image: string; look: TextLook }

/**
 * A tag. Quoted values may contain ">". Some texts of the game contain single quotes by mistake, as in
 * `<color=#fff4e4'>`; those don't open a value.
 */
const TAG =
  /<(\/?)(color|size|outline|on|img|br|u|b|i)(?![\w-])((?:=\s*(?:'[^']*'|"[^"]*")|=(?!\s*(?:'[^']*'|"[^"]*"))|[^=>])*)>/gi
/** An attribute of a tag. Its value may be in quotes. If it isn't, it ends before a "/", as in `<img src=name/>`. */
const ATTRIBUTE = /(?:^|\s)([a-z]*)\s*=\s*(?:'([^']*)'|"([^"]*)"|([^\s/'"]+))/gi
const DARK = '#1a0f08'

const entities: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', apos: "'" }

function decode(text: string): string {
  return text.replace(/&(lt|gt|amp|quot|apos);/g, (_, name: string) => entities[name] ?? '')
}

function colorOf(value: string | undefined): string | undefined {
  const hex = /^#?([0-9a-f]{6}|[0-9a-f]{8}|[0-9a-f]{3})$/i.exec(value ?? '')
  if (hex) return `#${hex[1]}`
  return /^[a-z]+$/i.test(value ?? '') ? value : undefined
}

/** The attributes of a tag. The value directly after its name, as in `<color=...>`, has the key "". */
function attributes(text: string): Record<string, string> {
  const values: Record<string, string> = {}
  for (const [, name = '', single, double, bare] of text.matchAll(ATTRIBUTE))
    values[name.toLowerCase()] = single ?? double ?? bare ?? ''
  return values
}

function applyTag(look: TextLook, tag: string, a: Record<string, string>): TextLook {
  switch (tag) {
    case 'color': {
      const color = colorOf(a[''])
      return color ? { ...look, color } : look
    }
    case 'size': {
      const size = Number.parseFloat(a[''] ?? '')
      return size > 0 ? { ...look, size } : look
    }
    case 'outline': {
      const color = colorOf(a.color)
      const width = Number.parseFloat(a.width ?? '')
      // many texts use colour names that browsers don't know, so any name means the dark colour
      return { ...look, outline: color?.startsWith('#') ? color : DARK, outlineWidth: width > 0 ? width : 1 }
    }
    case 'u':
      return { ...look, underline: true }
    case 'b':
      return { ...look, bold: true }
    case 'i':
      return { ...look, italic: true }
    case 'on':
      return { ...look, link: { handler: a.click ?? '', parameter: a.param ?? '' } }
    default:
      return look
  }
}

/**
 * Splits a marked-up text into pieces of the same style. The tags are `<color=#64ea1a>`, `<size=20>`,
 * `<outline color=#000000 width=2>`, `<u>`, `<b>`, `<i>`, `<br/>`, `<img src=name>`, and for links
 * `<on click='handler' param='5'>`. Anything else in angle brackets is plain text.
 */
export function parseRichText(markup: string): Piece[] {
  const pieces: Piece[] = []
  const open: { tag: string; before: TextLook }[] = []
  let look: TextLook = {}
  let from = 0
  const addText = (text: string) => {
    if (text) pieces.push({ text: decode(text), look })
  }
  for (const match of markup.matchAll(TAG)) {
    const [whole, slash, name = '', rest = ''] = match
    const tag = name.toLowerCase()
    addText(markup.slice(from, match.index))
    from = match.index + whole.length
    if (tag === 'br') addText('\n')
    else if (tag === 'img') pieces.push({ image: attributes(rest).src ?? '', look })
    else if (!slash) {
      open.push({ tag, before: look })
      look = applyTag(look, tag, attributes(rest))
    } else {
      const index = open.findLastIndex(o => o.tag === tag)
      const closed = index >= 0 ? open.splice(index)[0] : undefined
      if (closed) look = closed.before
    }
  }
  addText(markup.slice(from))
  return pieces
}
