// Makes every `import()` of the built page use `loadPart` of src/engine/page/parts.ts, which can repeat a failed
// download. With Vite's own helper, the browser never requests a failed file again.
import type { Plugin } from 'vite'

const HELPER = '\0vite/preload-helper.js'

export function parts(): Plugin {
  /** The script files of the build. Parts that contain only styles have none. */
  let scripts = new Set<string>()
  return {
    name: 'parts',
    apply: 'build',
    enforce: 'pre',
    config: () => ({
      build: {
        modulePreload: {
          polyfill: false,
          // Vite lists no files if a part is a single script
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
