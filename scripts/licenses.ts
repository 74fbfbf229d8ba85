// Adds the licences of the art to the page's `licenses.txt`. Vite itself only finds those of packages, and the package of
// a font may have another licence than the font.
import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

/** The file in the built page. */
export const LICENSES = 'licenses.txt'

const fontLicense = new URL('../node_modules/lxgw-wenkai-screen-webfont/OFL.txt', import.meta.url)

/** The Vite plugin. */
export function licenses(): Plugin {
  return {
    name: 'licenses',
    generateBundle: {
      // after Vite has written its list
      order: 'post',
      handler(_options, bundle) {
        const file = bundle[LICENSES]
        if (file?.type !== 'asset') throw new Error(`Vite has written no ${LICENSES}.`)
        file.source += `
## LXGW WenKai, the font (OFL-1.1)

${readFileSync(fontLicense, 'utf8').trim()}

## Icons (CC-BY-3.0)

By the authors of https://game-icons.net, under https://creativecommons.org/licenses/by/3.0/
`
      },
    },
  }
}
