// Loads the styles of the main screen.
import { feature } from '../../core/feature'
import '../hud.css'

export default feature({})
