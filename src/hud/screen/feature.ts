import { feature } from '../../core/feature'
import '../hud.css'

export default feature({})
