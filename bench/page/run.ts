import { join } from 'node:path'
import type { Page } from 'playwright'
import { build } from 'vite'
import { finder } from '../../scripts/finder'
import { openBrowser } from '../../test/device'

/** The processor time that the page's main thread has used so far, in ms. */
export interface Work {
  /** Only scripts. */
  script: number
  /** Everything, including styles and layout. */
  all: number
}

/** Returns a function that reads the page's processor time. */
export async function workOf(page: Page): Promise<() => Promise<Work>> {
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable', { timeDomain: 'threadTicks' })
  return async () => {
    const { metrics } = await session.send('Performance.getMetrics')
    const read = (name: string) => (metrics.find(metric => metric.name === name)?.value ?? 0) * 1000
    return { script: read('ScriptDuration'), all: read('TaskDuration') }
  }
}

/** Builds a script of this folder and runs it in the browser. Returns the value that it sets as the global `result`. */
export async function runInPage<T>(entry: string): Promise<T> {
  const built = await build({
    configFile: false,
    plugins: [finder()],
    logLevel: 'error',
    build: {
      write: false,
      target: 'es2022',
      lib: { entry: join(import.meta.dirname, entry), formats: ['es'], fileName: 'page' },
      rolldownOptions: { output: { codeSplitting: false } },
    },
  })
  const files = [built].flat().flatMap(m => ('output' in m ? m.output : []))
  const script = files.flatMap(file => (file.type === 'chunk' ? file.code : [])).join('\n')
  const styles = files.flatMap(file =>
    file.fileName.endsWith('.css') && 'source' in file ? String(file.source) : [],
  )
  // with one thread the results vary less, since compilation doesn't depend on other threads
  const browser = await openBrowser('--js-flags=--single-threaded')
  try {
    const page = await browser.newPage({ viewport: { width: 400, height: 225 } })
    await page.exposeFunction('work', await workOf(page))
    const broken = new Promise<never>((_, fail) => page.on('pageerror', fail))
    broken.catch(() => {})
    // the page needs an address, because the game stores settings
    await page.route('http://bench/', route =>
      route.fulfill({ contentType: 'text/html', body: '<!doctype html>' }),
    )
    await page.goto('http://bench/')
    // without the fonts, which this kind of build puts into the styles as 17 MB of text
    await page.addStyleTag({ content: styles.join('\n').replace(/@font-face\s*{[^}]*}/g, '') })
    await page.addScriptTag({ content: script, type: 'module' })
    const result = page.waitForFunction(() => (globalThis as { result?: unknown }).result, null, {
      timeout: 300_000,
    })
    return (await (await Promise.race([result, broken])).jsonValue()) as T
  } finally {
    await browser.close()
  }
}
