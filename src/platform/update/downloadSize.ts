/** The bytes in a megabyte. */
export const MEGABYTE = 2 ** 20
const megabytes = (bytes: number): string => (bytes / MEGABYTE).toFixed(1)

/** How much of a download has arrived, such as "1.5Mb/3.0Mb". */
export const progressText = (loaded: number, total: number): string =>
  `${megabytes(loaded)}Mb/${megabytes(total)}Mb`
