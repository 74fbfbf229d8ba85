/** The part of a text for one job. Such texts have a part for each job, separated by "#". */
export const ofJob = (text: string, job: number): string =>
  text.includes('#') ? (text.split('#')[job] ?? '') : text
