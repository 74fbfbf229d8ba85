import { afterEach, expect, test } from 'vitest'
import { ATT } from '../config/ATT'
import type { SelfData } from '../world/player/SelfData'
import { ConfigAPI } from './ConfigAPI'
import { GameAPI } from './GameAPI'
import { SingleClass } from './SingleClass'

afterEach(() => {
  GameAPI.selfData = null
})

/** Sets the player's record, as far as these tests need it. */
function record(fields: object): void {
  const attributes = new Map<ATT, unknown>()
  const critterData = {
    getValue: (att: ATT) => attributes.get(att),
    setValue: (att: ATT, value: unknown) => attributes.set(att, value),
  }
  GameAPI.selfData = { critterData, ...fields } as unknown as SelfData
}

test("has no attributes, and can't set any, without a player's record", () => {
  GameAPI.setPlayerValue(ATT.net_level, 5)
  expect(GameAPI.getPlayerValue(ATT.net_level)).toBeUndefined()
  expect(GameAPI.selfId).toBe('')
  expect(GameAPI.hasGuild).toBe(false)
  expect(GameAPI.verediLv).toBe(0)
})

test('counts missing and negative levels as 0', () => {
  record({ verediInfo: { vereDiFlyUpLevel: -1, vereDiLevel: 7 } })
  expect(GameAPI.feishengLv).toBe(0)
  expect(GameAPI.verediLv).toBe(7)
  expect(GameAPI.anqiLv).toBe(0)
  expect(GameAPI.lingBaoLv).toBe(0)
  GameAPI.setPlayerValue(ATT.net_guild_id, 'g1')
  expect(GameAPI.hasGuild).toBe(true)
})

test('starts unique ids at 101', () => {
  expect([ConfigAPI.uid, ConfigAPI.uid]).toEqual([101, 102])
})

test('starts a service once, lets it request itself meanwhile, and starts it again after its end', () => {
  const log: string[] = []
  class Service extends SingleClass {
    override _init() {
      log.push(Service.getInstance() === this ? 'start' : 'other')
    }
    override destroy() {
      log.push('end')
    }
  }
  class Other extends SingleClass {}
  const first = Service.getInstance()
  expect(Service.getInstance()).toBe(first)
  expect(Other.getInstance()).not.toBe(first)
  Service.destroyInstance()
  Service.destroyInstance()
  expect(Service.getInstance()).not.toBe(first)
  expect(log).toEqual(['start', 'end', 'start'])
})
