/** What calls a first partner. */
export const ACTIVATION_ITEM = '260101'
