import type { ItemCount } from '../config/tables'

/** Parses an item and its count, written as "id,count". */
export function parseItemCount(text: string): ItemCount {
  const [id = '', count] = text.split(',')
  return [id, Number(count) || 0]
}
