import { expect, onTestFinished, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { receive, useFeatures } from '../../core/features.fixture'
import { NetAPI } from '../../core/net/NetAPI'
import { put } from '../../core/tables.fixture'
import feature from './feature'

useFeatures(feature)

test('a repayment of the fund lights the red dot before its window was opened', () => {
  const hdId = ACTIVE_IDS.Activity_tttjj
  put('OpenSvrActiveCfg', ...['kf_ttjj1', 'kf_ttjj2'].map(id => ({ id, hdId, openType: 0, openPars: [1] })))
  put('TouziIdCfg', { mainId: 'kf_ttjj1', towId: 'a' })
  const list = [{ id: 'a', status: ACTIVE_STATUS.Active_CanGet }]
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((id, _body, then) => {
    if (id === ProtoId.C_207) (then as (...answer: unknown[]) => void)(undefined, { touziStatus: 1, list }, 0)
  })
  const statusChanges: string[] = []
  onTestFinished(
    EventUtils.instance.on(
      EventType.ACTIVE_STATUS_CHANGE,
      ({ id, status }) => void statusChanges.push(`${id} ${status}`),
    ),
  )
  // the player has bought the first stage; its state says that the repayment can be claimed
  receive(ProtoId.S_282, { list: ['kf_ttjj1'] })
  // the status of the fund's hall lights the dot of its button
  expect(statusChanges).toContain(`${ACTIVE_IDS.Activity_tttjj} ${ACTIVE_STATUS.Active_CanGet}`)
})
