// Copies the used icons of the package game-icons to /icons/, each as a small SVG file.
import { readdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'

/** @typedef {{ width: number, height: number, icons: Record<string, { body: string }> }} IconSet */

/** @type {IconSet | null} */
let set = null

/** @returns {IconSet} */
function iconSet() {
  const file = createRequire(import.meta.url).resolve('@iconify-json/game-icons/icons.json')
  set ??= JSON.parse(readFileSync(file, 'utf8'))
  return /** @type {IconSet} */ (set)
}

/** @param {string} name */
function svgOf(name) {
  const { icons: allIcons, width, height } = iconSet()
  const icon = Object.hasOwn(allIcons, name) ? allIcons[name] : null
  return icon && `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${icon.body}</svg>`
}

/**
 * The icon names in a text. They are in quotes, alone or separated by blanks.
 * @param {string} text
 */
function iconsNamedIn(text) {
  const allIcons = iconSet().icons
  const quoted = text.match(/(?<=["'`])[a-z0-9][a-z0-9 -]*(?=["'`])/g) ?? []
  const words = quoted.flatMap(part => part.split(' '))
  return words.filter(word => Object.hasOwn(allIcons, word))
}

/** @param {string} folder */
function textsIn(folder) {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
  // the folders for making pictures and sounds contain no names of icons
  const named = files.filter(
    f => /\.(ts|html|json)$/.test(f) && !/\.test\.ts$|^(art|figures|maps|sound|vista)\W/.test(f),
  )
  return named.map(f => readFileSync(join(folder, f), 'utf8'))
}

/**
 * The Vite plugin: during development it serves all icons, and a build contains only the used ones.
 * @returns {import('vite').Plugin}
 */
export function icons() {
  return {
    name: 'icons',
    configureServer(server) {
      server.middlewares.use((request, response, next) => {
        const svg = svgOf(/^\/icons\/([a-z0-9-]+)\.svg/.exec(request.url ?? '')?.[1] ?? '')
        if (!svg) return next()
        response.setHeader('content-type', 'image/svg+xml')
        response.end(svg)
      })
    },
    generateBundle() {
      const names = new Set(['src', 'content'].flatMap(textsIn).flatMap(iconsNamedIn))
      for (const name of names)
        this.emitFile({ type: 'asset', fileName: `icons/${name}.svg`, source: svgOf(name) ?? '' })
    },
  }
}
