// `npm run restore` replaces the saved data by the last good copy, or by the copy of a given date.
import { Copies } from './disk/Copies'
import { fromEnvironment, SetupError } from './settings'

try {
  const aside = new Copies(fromEnvironment().data).restore(process.argv[2])
  console.info(`The copy is in its place. What was there is now in ${aside}.`)
} catch (error) {
  console.error(error instanceof SetupError ? error.message : error)
  process.exitCode = 1
}
