// `npm run restore` puts the last good copy in the place of the store; a date after it chooses another one.
import { Copies } from './disk/Copies'
import { fromEnvironment, Trouble } from './settings'

try {
  const aside = new Copies(fromEnvironment().data).restore(process.argv[2])
  console.info(`The copy is in its place. What was there is now in ${aside}.`)
} catch (error) {
  console.error(error instanceof Trouble ? error.message : error)
  process.exitCode = 1
}
