// The side task that leads players to the gem tower (百层玉塔) once, because its entrance in the window of gems is easy to
// overlook.
import { TASK_TYPE } from '../../src/tasks/records/taskConst'
import { gemTower } from '../bosses/gemTower'
import { gemId } from '../forging/gems'
import { coins, exp } from '../progression'
import { rows } from '../rows'

export default rows('TaskCfg', [
  {
    id: 'ZXtower',
    name: '百层玉塔',
    type: TASK_TYPE.TASK_BRANCH,
    typeName: '[支线]',
    flag: 'maiui_mubiao',
    order: 10,
    needLv: gemTower.opens,
    finishCondition: 'reach',
    finishConditionPars: [2, 'towerFloor'],
    desc: `去${gemTower.name}掷骰，登上二层`,
    docmd: ['show', 'BaoShiTaPanel'],
    completeDesc: '领取登塔之礼',
    commitcmd: ['committask'],
    finishResult: ['e_AddExp', 'e_AddBindMoney', 'e_AddItem'],
    finishResultPars: [[exp(2, gemTower.opens)], [coins(5, gemTower.opens)], [gemId(1, 1), 1]],
  },
])
