// The double festival (双旦庆典): the effect that plays as the title of its pages.
import { params } from '../rows'

export default params('SDConstCfg', { titleId: 147 })
