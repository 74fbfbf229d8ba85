import { expect, onTestFinished, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { hear, useFeatures } from '../../core/features.fixture'
import { NetAPI } from '../../core/net/NetAPI'
import { put } from '../../core/tables.fixture'
import feature from './feature'

useFeatures(feature)

test('the stage of the fund that pays back has a dot before anybody opens its window', () => {
  const hdId = ACTIVE_IDS.Activity_tttjj
  put('OpenSvrActiveCfg', ...['kf_ttjj1', 'kf_ttjj2'].map(id => ({ id, hdId, openType: 0, openPars: [1] })))
  put('TouziIdCfg', { mainId: 'kf_ttjj1', towId: 'a' })
  const list = [{ id: 'a', status: ACTIVE_STATUS.Active_CanGet }]
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((id, _body, then) => {
    if (id === ProtoId.C_207) (then as (...told: unknown[]) => void)(undefined, { touziStatus: 1, list }, 0)
  })
  const told: string[] = []
  onTestFinished(
    EventUtils.instance.on(
      EventType.ACTIVE_STATUS_CHANGE,
      ({ id, status }) => void told.push(`${id} ${status}`),
    ),
  )
  hear(ProtoId.S_282, { list: ['kf_ttjj1'] })
  expect(told).toContain(`${ACTIVE_IDS.Activity_tttjj} ${ACTIVE_STATUS.Active_CanGet}`)
})
