/** The title that allows to silence others. Game masters give it. */
export const WARDEN = 'ch0011'
