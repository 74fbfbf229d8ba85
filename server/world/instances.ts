// Copies of maps that are open for some players close once nobody has been there for a while.
import { feature } from '../feature'
import { tendCopies } from './copies'

export default feature({ second: tendCopies })
