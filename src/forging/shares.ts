/** So many of a thing, as tables write it: "id,count". */
export function shareIn(text: string): readonly [id: string, count: number] {
  const [id = '', count] = text.split(',')
  return [id, Number(count) || 0]
}
