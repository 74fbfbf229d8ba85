// Puts `loadPart` of src/engine/page/parts.ts around every `import()` of the built page, in place of Vite's own helper,
// after whose failures the browser never asks again.
import type { Plugin } from 'vite'

const HELPER = '\0vite/preload-helper.js'

export function parts(): Plugin {
  /** The scripts that the build writes. A part that is nothing but styles has none in the end. */
  let scripts = new Set<string>()
  return {
    name: 'parts',
    apply: 'build',
    enforce: 'pre',
    config: () => ({
      build: {
        modulePreload: {
          polyfill: false,
          // Vite names no files for a part of one script
          resolveDependencies: (file, files, { hostType }) =>
            hostType === 'js' && !files.length && scripts.has(file) ? [file] : files,
        },
      },
    }),
    load: id =>
      id === HELPER ? `export { loadPart as __vitePreload } from '/src/engine/page/parts.ts'` : null,
    generateBundle(_options, bundle) {
      const isScript = (chunk: (typeof bundle)[string]) =>
        chunk.type === 'chunk' && chunk.moduleIds.some(id => !/\.css(\?|$)/.test(id))
      scripts = new Set(Object.keys(bundle).filter(name => isScript(bundle[name] as never)))
    },
  }
}
