import { loop } from '../engine/loop'
import { fill } from '../engine/needs'
import { startPage } from '../engine/page/start'
import '../platform/register'
import { app } from '../platform/needs'
import { go } from '../platform/road'
import { loadRooms } from './rooms'

fill(app, { loadRooms, openMap: async () => (await import('./openMap')).openMap() })

const place = document.getElementById('stage')
if (!place) throw new Error('the page has no stage')
startPage(place)
loop.run()
go('splash')
