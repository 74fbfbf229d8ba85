import { beforeAll, expect, test } from 'vitest'
import { buttons } from '../../../content/art/buttons'
import { allSets } from '../../../content/items/sets'
import { type SystemId, systems } from '../../../content/systems'
import { useGameTables } from '../../../content/tables.fixture'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { findPicture } from '../../ui/widgets/findPicture'
import { SelfData } from '../../world/player/SelfData'
import type { SysOpenRow } from '../tables'
import { SysOpenManager } from './SysOpenManager'
import { HAS_POP_UP, leadsSomewhere } from './systemButtons'

let rows: SysOpenRow[]
beforeAll(() => {
  useGameTables()
  rows = [...DataManager.getDataMap('SysOpenCfg').values()]
})
const ids = (Object.keys(systems) as SystemId[]).filter(id => id.startsWith('so_'))

test('every system of the plan has a button on both screens, or a page in another window', () => {
  const placed = rows.filter(({ btnId, parentId }) => btnId || parentId).map(({ id }) => id)
  expect(ids.filter(id => !placed.includes(id))).toEqual([])
  const buttons = rows.filter(({ btnId }) => btnId)
  // the phone shows these next to its map
  const apart = ['so_beibao', 'so_juese']
  expect(buttons.filter(({ id, mAid }) => !mAid && !apart.includes(id))).toEqual([])
  const places = buttons
    .filter(({ mAid }) => mAid)
    .map(row => `${row.mAid} ${row.mRowId} ${row.mColId ?? row.sortIndex}`)
  expect(new Set(places).size).toBe(places.length)
})

test('no two buttons have the same picture', () => {
  const painted = new Map(buttons.map(({ name, outline }) => [name, outline]))
  const looks = rows
    .flatMap(({ btnId }) => btnId || [])
    .map(name => {
      const { image, icon } = findPicture(`iconactivity/${name}.png`)
      return image ? painted.get(name) : icon
    })
  expect(looks).toEqual([...new Set(looks)])
  expect(looks).not.toContain(undefined)
})

test('the plan knows which of the systems that strengthen the player exist', () => {
  const counted = ids.filter(id => systems[id].part > 0)
  // some gear is only visible in the character window
  const isWorn = (id: string) => allSets.some(({ system }) => system === id)
  const isThere = (id: string) => isWorn(id) || rows.some(row => row.id === id && leadsSomewhere(row))
  expect(counted.filter(id => systems[id].built)).toEqual(counted.filter(isThere))
})

test('a running activity is among the three buttons that stay in a folded row', () => {
  GameAPI.selfData = Object.assign(new SelfData(), { level: 200 })
  const manager = SysOpenManager.instance
  manager.funcDataStay = DataManager.getDataMap('SysStayCfg')
  const staysWhileItRuns = (game: string) => {
    manager.funcData = new Map(
      rows.map(row => [row.id, { ...row, isOpen: !row.activityId || row.id === game }]),
    )
    return manager
      .getStayData(1)
      .slice(0, 3)
      .some(({ id }) => id === game)
  }
  const games = rows
    .filter(({ id, type }) => type === HAS_POP_UP && manager.funcDataStay.has(id))
    .map(({ id }) => id)
  expect(games.length).toBeGreaterThan(5)
  expect(games.filter(id => !staysWhileItRuns(id))).toEqual([])
})
