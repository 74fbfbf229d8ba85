/** How a piece of rich text looks. Colours are "#rrggbb". */
interface TextLook {
  color?: string
  size?: number
  outline?: string
  outlineWidth?: number
  underline?: boolean
  bold?: boolean
  italic?: boolean
  /** What a click hands to the label's listener. */
  link?: { handler: string; parameter: string }
}

export type Piece = { text: string; look: TextLook } | { image: string; look: TextLook }

/** A value in quotes may hold ">". Texts of the game have stray quotes too, as in `<color=#fff4e4'>`: those end nothing. */
const TAG =
  /<(\/?)(color|size|outline|on|img|br|u|b|i)(?![\w-])((?:=\s*(?:'[^']*'|"[^"]*")|=(?!\s*(?:'[^']*'|"[^"]*"))|[^=>])*)>/gi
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

/** `=value` right after the tag's name is kept under "". */
function attributes(text: string): Record<string, string> {
  const found: Record<string, string> = {}
  for (const [, name = '', single, double, bare] of text.matchAll(ATTRIBUTE))
    found[name.toLowerCase()] = single ?? double ?? bare ?? ''
  return found
}

function change(look: TextLook, tag: string, a: Record<string, string>): TextLook {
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
      // names of colours that no page knows stand in many texts and mean the dark one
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
 * Cuts a marked-up text into pieces of one look. Tags: color, size, outline, u, b, i, br, img, on. Whatever
 * else stands in angle brackets is text.
 */
export function parseRichText(markup: string): Piece[] {
  const pieces: Piece[] = []
  const open: { tag: string; before: TextLook }[] = []
  let look: TextLook = {}
  let from = 0
  const say = (text: string) => {
    if (text) pieces.push({ text: decode(text), look })
  }
  for (const match of markup.matchAll(TAG)) {
    const [whole, slash, name = '', rest = ''] = match
    const tag = name.toLowerCase()
    say(markup.slice(from, match.index))
    from = match.index + whole.length
    if (tag === 'br') say('\n')
    else if (tag === 'img') pieces.push({ image: attributes(rest).src ?? '', look })
    else if (!slash) {
      open.push({ tag, before: look })
      look = change(look, tag, attributes(rest))
    } else {
      const at = open.findLastIndex(o => o.tag === tag)
      const closed = at >= 0 ? open.splice(at)[0] : undefined
      if (closed) look = closed.before
    }
  }
  say(markup.slice(from))
  return pieces
}
