export enum TASK_STATUS {
  TASK_STATE_CAN_ACCEPT = 0,
  TASK_STATE_ACCEPTED = 1,
  /** All conditions are fulfilled, and the task can be handed in. */
  TASK_STATE_COMPLETE = 2,
  TASK_STATE_FAILED = 3,
  /** The task has been handed in. */
  TASK_STATE_PASSED = 4,
}

export const TASK_TYPE = {
  TASK_EVERYDAY: -1,
  TASK_MAINLINE: 1,
  TASK_ESCORT: 4,
  /** The loop task; its entry is a daily one (39). */
  TASK_CHUMO: 6,
  TASK_HUOYUE: 8,
  TASK_BRANCH: 10,
  TASK_OTHER: 11,
  TASK_XIANSHI: 23,
  TASK_WEEK: 29,
  TASK_ZZBK: 30,
  TASK_ZSBOSS: 31,
  TASK_GEM: 32,
  TASK_SEVENDAY: 33,
  TASK_SHENBING: 35,
  TASK_VIP: 36,
  TASK_FAKE: 38,
  TASK_RICHANG: 39,
  TASK_ZHANLING: 40,
  TASK_SEVENDAYGOD1: 41,
  TASK_SEVENDAYGOD2: 42,
  TASK_TULONG: 44,
  TASK_NYshilian: 45,
  TASK_DAY_KILL: 46,
  TASK_RECYCLE: 100,
  TASK_WAKUANG: 101,
  TASK_XUANSHANG_ID: 'xuanshang',
  LAST_MAIN_TASK: 'T10101522',
} as const
