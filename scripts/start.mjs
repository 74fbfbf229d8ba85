// `npm start` installs packages, builds the game and runs the server.
import { endWithParent, install } from './install.mjs'

await install()
const { buildClient, buildContent, packLarge } = await import('./build.mjs')

console.info('Preparing the game ...')
for (const problem of await Promise.all([buildClient(), buildContent()]))
  if (problem) {
    console.error(problem)
    process.exit(1)
  }
await packLarge()

// the server runs in this process, so that it can't outlive it
const { register } = await import('tsx/esm/api')
register()
const { run } = await import('../server/main')
await run({ typedLogin: true })

endWithParent()
