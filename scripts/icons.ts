// The icons of the game-icons package that the project names, as small files under /icons/.
import { readdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import type { Plugin } from 'vite'

interface IconSet {
  width: number
  height: number
  icons: Record<string, { body: string }>
}

let set: IconSet | null = null
function iconSet(): IconSet {
  const file = createRequire(import.meta.url).resolve('@iconify-json/game-icons/icons.json')
  set ??= JSON.parse(readFileSync(file, 'utf8')) as IconSet
  return set
}

export function svgOf(name: string): string | null {
  const { icons, width, height } = iconSet()
  const icon = Object.hasOwn(icons, name) ? icons[name] : null
  if (!icon) return null
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${icon.body}</svg>`
}

/** Names stand in quotes, alone: in the tables of the game, in views and in `data-icon` of the windows. */
export function iconsNamedIn(text: string): string[] {
  const { icons } = iconSet()
  const words = text.match(/(?<=["'`])[a-z0-9]+(?:-[a-z0-9]+)*(?=["'`])/g) ?? []
  return [...new Set(words)].filter(word => Object.hasOwn(icons, word))
}

function filesOf(folder: string): string[] {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
  return files.filter(f => /\.(ts|html|json)$/.test(f) && !f.endsWith('.test.ts')).map(f => join(folder, f))
}

/** While developing any icon is served; a build takes those that are named. */
export function icons(): Plugin {
  return {
    name: 'icons',
    configureServer(server) {
      server.middlewares.use((request, response, next) => {
        const name = /^\/icons\/([a-z0-9-]+)\.svg/.exec(request.url ?? '')?.[1]
        const svg = name && svgOf(name)
        if (!svg) return next()
        response.setHeader('content-type', 'image/svg+xml')
        response.end(svg)
      })
    },
    generateBundle() {
      const named = new Set(
        ['src', 'content'].flatMap(filesOf).flatMap(f => iconsNamedIn(readFileSync(f, 'utf8'))),
      )
      for (const name of named)
        this.emitFile({ type: 'asset', fileName: `icons/${name}.svg`, source: svgOf(name) ?? '' })
    },
  }
}
