/** Writes to the console. `log` and `error` always write; the developer channels write only while they are selected. */
export class MyLog {
  /** Lets the selected developer channel write. The GM console turns it on. */
  static FORCE_SHOW = false
  /** The tag of the selected developer channel. */
  static LOG_TAG = 'test'

  static log(...values: unknown[]): void {
    console.log(...values)
  }
  static error(...values: unknown[]): void {
    console.error(...values)
  }

  static readonly log1 = channel('flow', 'flow:')
  static readonly log2 = channel('fight', 'fight:')
  static readonly log3 = channel('view', 'view:')
  static readonly log4 = channel('view-data', 'view:')
  static readonly log5 = channel('data', 'data:')

  /** Selects a developer channel. "flow" and "fight" write a first line at once, so that one sees whether they work. */
  static init(tag: string): void {
    MyLog.LOG_TAG = tag
    MyLog.log1('log1')
    MyLog.log2('log2')
  }
}

function channel(tag: string, prefix: string) {
  return (...values: unknown[]): void => {
    if (MyLog.FORCE_SHOW && MyLog.LOG_TAG === tag) console.log(prefix, ...values)
  }
}
