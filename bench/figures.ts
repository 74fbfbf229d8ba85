import { join } from 'node:path'
import { chromium } from 'playwright'
import { build } from 'vite'
import { chromiumFlags, findChromium } from '../scripts/chromium.mjs'

/** The page's part as one script, so that no server is needed. */
async function bundle(entry: string): Promise<string> {
  const made = await build({
    configFile: false,
    logLevel: 'error',
    build: {
      write: false,
      target: 'es2022',
      lib: { entry: join(import.meta.dirname, entry), formats: ['es'], fileName: 'page' },
      rolldownOptions: { output: { codeSplitting: false } },
    },
  })
  const outputs = [made].flat().flatMap(m => ('output' in m ? m.output : []))
  const script = outputs.find(file => file.type === 'chunk')
  if (!script) throw new Error(`${entry} gave no script`)
  return script.code
}

export default async function figures() {
  const executablePath = findChromium()
  const browser = await chromium.launch({
    ...(executablePath ? { executablePath } : {}),
    args: chromiumFlags,
  })
  try {
    const page = await browser.newPage({ viewport: { width: 1334, height: 750 } })
    const broken = new Promise<never>((_, fail) => page.on('pageerror', fail))
    broken.catch(() => {})
    await page.addScriptTag({ content: await bundle('page/figures.ts'), type: 'module' })
    const result = page.waitForFunction(
      () => (globalThis as { result?: { ours: number; bare: number } }).result,
      null,
      { timeout: 120_000 },
    )
    const times = await (await Promise.race([result, broken])).jsonValue()
    if (!times) throw new Error('the page measured nothing')
    const share = times.ours / times.bare
    return [
      {
        name: 'script of a frame with 300 moving figures of 4 layers and a plate',
        measured: `${times.ours.toFixed(2)} ms`,
        compared: `bare PixiJS ${times.bare.toFixed(2)} ms (${share.toFixed(2)} x)`,
        limit: 'at most 1.5 x',
        within: share <= 1.5,
      },
    ]
  } finally {
    await browser.close()
  }
}
