// The double festival (双旦庆典): the title that its page shows.
import { params } from '../rows'

export default params('SDConstCfg', { titleId: 147 })
