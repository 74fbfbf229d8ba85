export enum TASK_STATUS {
  TASK_STATE_CAN_ACCEPT = 0,
  /** The player still has to do something for the task. */
  TASK_STATE_ACCEPTED = 1,
  /** All conditions are fulfilled, and the task can be handed in. */
  TASK_STATE_COMPLETE = 2,
  TASK_STATE_FAILED = 3,
  /** The task has been handed in. */
  TASK_STATE_PASSED = 4,
}

/**
 * The types of tasks, as in the column `type` of `TaskCfg`. Those without a comment have no tasks at present. The texts
 * at the end are ids of single tasks.
 */
export const TASK_TYPE = {
  TASK_EVERYDAY: -1,
  /** The main tasks, one after the other, which tell the story. */
  TASK_MAINLINE: 1,
  TASK_ESCORT: 4,
  /** The demons of the daily loop task (除魔). The task that leads to them is a `TASK_RICHANG`. */
  TASK_CHUMO: 6,
  TASK_HUOYUE: 8,
  /** Side tasks. */
  TASK_BRANCH: 10,
  TASK_OTHER: 11,
  TASK_XIANSHI: 23,
  TASK_WEEK: 29,
  TASK_ZZBK: 30,
  /** Bosses of reincarnation (转生). There are no such tasks at present. */
  TASK_ZSBOSS: 31,
  TASK_GEM: 32,
  TASK_SEVENDAY: 33,
  TASK_SHENBING: 35,
  /** The tasks of the VIP levels. */
  TASK_VIP: 36,
  TASK_FAKE: 38,
  /** Daily tasks (日常). */
  TASK_RICHANG: 39,
  /** Tasks of the battle pass (战令). */
  TASK_ZHANLING: 40,
  /** The goals of a server's first week on the first tab of their window. */
  TASK_SEVENDAYGOD1: 41,
  /** The goals of a server's first week on the second tab of their window. */
  TASK_SEVENDAYGOD2: 42,
  /** The chapters of the demon slayers (屠龙). */
  TASK_TULONG: 44,
  /** The trials of the New Year. */
  TASK_NYshilian: 45,
  /** Killing a number of monsters in a day, for a reward on the page 秘籍. */
  TASK_DAY_KILL: 46,
  TASK_RECYCLE: 100,
  TASK_WAKUANG: 101,
  TASK_XUANSHANG_ID: 'xuanshang',
  LAST_MAIN_TASK: 'T10101522',
} as const
