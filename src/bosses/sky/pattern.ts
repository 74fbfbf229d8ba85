/**
 * The pattern that players wear who have cleared all layers of the sky tower: the item that describes it, and its buff.
 */
export const PATTERN = { item: '510408', buff: 'TTW_jineng' } as const
