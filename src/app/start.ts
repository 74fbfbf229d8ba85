import { ConfigAPI } from '../core/ConfigAPI'
import { bmobUtils } from '../core/needs'
import { faults } from '../engine/faults'
import { loop } from '../engine/loop'
import { fill } from '../engine/needs'
import { startPage } from '../engine/page/start'
import '../platform/register'
import { app } from '../platform/needs'
import { go } from '../platform/road'
import { loadRooms } from './rooms'

faults.report = error => {
  console.error(error)
  bmobUtils.reportError(error)
}

const map = () => import('./openMap')
fill(app, {
  loadRooms: async () => {
    await loadRooms()
    // the player still has a character to choose
    map().catch(() => {})
  },
  openMap: async () => (await map()).openMap(),
})

// the layout for thumbs is everybody's, unless the page's address asks for the one with mouse and keys
ConfigAPI.isMobile = new URLSearchParams(location.search).get('layout') !== 'pc'

const place = document.getElementById('stage')
if (!place) throw new Error('the page has no stage')
startPage(place)
loop.run()
go('splash')
