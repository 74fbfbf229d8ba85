/** The id of the item that brings the first partner. */
export const ACTIVATION_ITEM = '260101'
