import * as changes from './changes'
import { chapters, getTuLongCur, initTulongCfg, updateVerediReward } from './chapters'
import * as mainTask from './mainTask'
import * as records from './records'
import { getRewardItems } from './rewards'
import * as texts from './texts'
import * as ways from './ways'

/**
 * The player's tasks as the server sends them, their texts, and the automatic continuation of the main task. This class
 * only collects functions; each group is implemented in a file of its own.
 */
export class TaskManager {
  // ---- changes by the server ----

  static readonly initTask = changes.initTask
  static readonly addTask = changes.addTask
  static readonly addTaskById = changes.addTaskById
  static readonly updateTask = changes.updateTask
  static readonly submitTaskCallBack = changes.submitTaskCallBack
  static readonly finishTaskCallBack = changes.finishTaskCallBack
  static readonly finishTask = changes.finishTask
  static readonly removeTaskById = changes.removeTaskById
  static readonly removeTaskAcceptedByType = changes.removeTaskAcceptedByType
  static readonly removeTaskByType = changes.removeTaskByType

  // ---- queries ----

  static readonly getTaskConfigById = records.getTaskConfigById
  static readonly getTaskById = records.getTaskById
  static readonly getTaskStatus = records.getTaskStatus
  static readonly hasTask = records.hasTask
  static readonly hasFinishTask = records.hasFinishTask
  static readonly removeFinishTask = records.removeFinishTask
  static readonly getMainTask = records.getMainTask
  static readonly getAllTaskByType = records.getAllTaskByType
  static readonly getAllFinishTaskByType = records.getAllFinishTaskByType

  // ---- texts and rewards ----

  static readonly getTaskText = texts.getTaskText
  static readonly getTaskConditions = texts.getTaskConditions
  static readonly checkTaskShow = texts.checkTaskShow
  static readonly getRewardItems = getRewardItems

  // ---- actions ----

  static readonly getTaskCmd = ways.getTaskCmd
  static readonly doTaskAction = ways.doTaskAction
  static readonly doTaskById = ways.doTaskById
  static readonly commitTask = ways.commitTask
  static readonly follow = mainTask.follow
  static readonly beginAutoMainTask = mainTask.beginAutoMainTask
  static readonly checkIsMainTaskNpc = mainTask.checkIsMainTaskNpc
  static get autoStatus(): boolean {
    return mainTask.auto.isOn
  }
  static set autoStatus(on: boolean) {
    mainTask.auto.isOn = on
  }

  // ---- the chapters of the demon slayers ----

  static readonly initTulongCfg = initTulongCfg
  static readonly updateVerediReward = updateVerediReward
  static readonly getTuLongCur = getTuLongCur
  static get tulongTasks() {
    return chapters.tulongTasks
  }
  static get tulongTypes() {
    return chapters.tulongTypes
  }
  static readonly tulongType2Map = chapters.tulongType2Map
  static readonly tulongRewardGet = chapters.tulongRewardGet
}
