import { readdirSync } from 'node:fs'
import { row } from '../../content/tables'
import type { Target, Words } from './gmWord'
import { Refusal } from './Refusal'

const folder = new URL('../gm/', import.meta.url)
const files = readdirSync(folder).filter(file => /^[^.]+\.ts$/.test(file))
const modules = await Promise.all(
  files.map(file => import(/* @vite-ignore */ new URL(file, folder).href) as Promise<{ default: Words }>),
)
export const words: ReadonlyMap<string, Words[string]> = new Map(
  modules.flatMap(module => Object.entries(module.default)),
)

/** Runs a line as a game master types it: the word, then its parts after ";", blanks or commas. */
export function say(target: Target, line: string): string | undefined {
  const [, name = '', rest = ''] = /^\s*([^\s;]+)[\s;]*(.*)$/s.exec(line) ?? []
  const word = words.get(name)
  if (!word) return `没有这个命令：${name}`
  // JSON is one part
  const parts = rest.match(/\{.*\}|[^\s;,]+/gs) ?? []
  try {
    return word.run(target, ...parts) ?? undefined
  } catch (error) {
    if (error instanceof Refusal) return row('ErrorCfg', error.message)?.value ?? error.message
    throw error
  }
}
