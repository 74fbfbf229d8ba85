// The central message handlers, and who takes up a lost connection.
import './handlers/activities'
import './handlers/codex'
import './handlers/companions'
import './handlers/contests'
import './handlers/entities'
import './handlers/fight'
import './handlers/growth'
import './handlers/guild'
import './handlers/items'
import './handlers/login'
import './handlers/looks'
import './handlers/maps'
import { NetAPI } from './NetAPI'
import { ReConnectManager } from './ReConnectManager'

NetAPI.reconnect = () => ReConnectManager.getInstance().lost()
