/** The id of the title that lets a player mute others. Game masters give it. */
export const WARDEN = 'ch0011'
