/**
 * Where errors of hooks, handlers and frames go. One failing view must not stop the others, so the engine
 * catches around each of them and reports here; tests let it throw.
 */
export const faults = { report: (error: unknown): void => console.error(error) }

export function guard(work: () => void): void {
  try {
    work()
  } catch (error) {
    faults.report(error)
  }
}
