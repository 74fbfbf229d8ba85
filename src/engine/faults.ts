/**
 * Reports errors of hooks, handlers and frames. The engine catches them, so that one failing view doesn't stop the
 * others. Tests replace `report`, to let errors fail the test.
 */
export const faults = { report: (error: unknown): void => console.error(error) }

/** Runs `work`, and reports an error instead of throwing it. */
export function guard(work: () => void): void {
  try {
    work()
  } catch (error) {
    faults.report(error)
  }
}
