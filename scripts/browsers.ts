// The oldest browsers that can run the game. The build translates scripts and styles for them, fails if something can't
// be translated, and puts their names into the message for players with older ones.
import type { Plugin } from 'vite'

const oldest = { Chrome: 105, Edge: 105, Firefox: 126, Safari: 16 }

/** The browsers in the form that Vite needs. */
export const target = [
  ...Object.entries(oldest).map(([name, version]) => name.toLowerCase() + version),
  'ios16',
]

/** The names for the page and the README. */
export const oldestBrowsers = Object.entries(oldest)
  .map(([name, version]) => `${name} ${version}`)
  .join('、')

/** Code that can't be translated for these browsers, and why it is a problem. */
const unreadable: [RegExp, string][] = [
  [/\(\?<[=!]/, 'Safari 16 cannot read a pattern that looks behind, and drops the whole file'],
  [/color-mix\(/, 'only style sheets may use color-mix(): Chrome 105 does not know it'],
]

const COLOR = String.raw`((?:var\([^()]*\)|[^,()])+?)`
const MIX = new RegExp(String.raw`color-mix\(\s*in srgb,\s*${COLOR},\s*${COLOR}(?: (\d+)%)?\s*\)`, 'g')

/**
 * Adds a plain colour to every rule with `color-mix()`, for browsers that don't know it: the one with the larger share.
 */
export function withPlainColors(styles: string): string {
  return styles.replace(/([\w-]+):([^;{}]*color-mix\([^;{}]*);/g, (rule, property, value) => {
    const plain = value.replace(MIX, (_: string, a: string, b: string, share = '50') =>
      Number(share) > 50 ? b : a,
    )
    if (plain.includes('color-mix')) throw new Error(`this mix of colours has no plain one: ${rule}`)
    return `${property}:${plain};@supports (color: color-mix(in srgb, red, red)) {${rule}}`
  })
}

export function browsers(): Plugin[] {
  return [
    {
      name: 'browsers',
      apply: 'build',
      enforce: 'pre',
      transform(code, id) {
        const [file = ''] = id.split('?')
        if (file.endsWith('.css')) return { code: withPlainColors(code), map: null }
        if (!/\.[mc]?[jt]s$/.test(file)) return null
        for (const [pattern, why] of unreadable) if (pattern.test(code)) this.error(`${file}: ${why}`)
        return null
      },
    },
    { name: 'oldest', transformIndexHtml: html => html.replace('%OLDEST%', oldestBrowsers) },
  ]
}
