import { afterEach, beforeEach, vi } from 'vitest'
import { useGameTables } from '../../../content/tables.fixture'
import { ATT } from '../../config/ATT'
import { type UserConst, userDefaults } from '../../config/UserConst'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import type { Character } from '../figures/Character'
import { CritterType } from '../figures/CritterConst'
import { write } from '../figures/CritterData'
import { CritterManager } from '../figures/CritterManager'
import { SelfData } from '../player/SelfData'
import { MapManager } from './MapManager'

/** The recorded events with their arguments, and requests by their number with their body. */
export let recorded: unknown[][] = []
/** The recorded events and requests with these names, in order. */
export const recordedOf = (...names: (string | number)[]) =>
  recorded.filter(([name]) => names.includes(name as string))

/** Gives each test the design tables, and a player of level 100 on cell 60, 66 of the city. */
export function useWorld(): void {
  beforeEach(() => {
    useGameTables()
    vi.spyOn(console, 'log').mockReturnValue()
    vi.spyOn(console, 'info').mockReturnValue()
    const self = new SelfData()
    Object.assign(self, { id: 'me', serverId: '1', level: 100, curMapId: 'm1011' })
    self.setFullName('s1.我')
    write(self.critterData, {
      [ATT.net_type]: CritterType.SELF,
      [ATT.net_chrId]: 'me',
      [ATT.net_x]: 60,
      [ATT.net_y]: 66,
    })
    GameAPI.selfData = self
    GameAPI.self = CritterManager.instance.addCritter<Character>('me', self.critterData)

    recorded = []
    const { emit } = EventUtils.instance
    vi.spyOn(EventUtils.instance, 'emit').mockImplementation((name, ...args) => {
      recorded.push([name, ...args])
      emit.call(EventUtils.instance, name, ...args)
    })
    vi.spyOn(NetAPI, 'sendMsg').mockImplementation((id, body) => void recorded.push([id, body]))
  })
  afterEach(() => {
    MapManager.destroyInstance()
    CritterManager.destoryInstance()
    TimeManager.destroyInstance()
    GameAPI.selfData = null
    for (const [key, value] of Object.entries(userDefaults)) UserConfigManager.userConfig.set(key, value)
    vi.restoreAllMocks()
  })
}

/** Changes a setting of the player. */
export const changeSetting = (key: keyof typeof UserConst, value: unknown): void =>
  UserConfigManager.setConfig(key, value)
