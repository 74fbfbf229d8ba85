/** Whoever has this title may silence others. Game masters give it. */
export const WARDEN = 'ch0011'
