/** A text may have a part for each job, with "#" between them. */
export const ofJob = (text: string, job: number): string =>
  text.includes('#') ? (text.split('#')[job] ?? '') : text
