/** A thing and its count, as tables write them: "id,count". */
export function shareIn(text: string): readonly [id: string, count: number] {
  const [id = '', count] = text.split(',')
  return [id, Number(count) || 0]
}
