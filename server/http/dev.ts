import { readFileSync } from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { join } from 'node:path'
import { say, words } from '../base/gmConsole'
import type { Game } from '../Game'
import type { Origin } from '../Link'
import { refuse } from './gate'

/** A page from which one says GM words to any connection. */
export async function dev(
  game: Game,
  { isMaster }: Origin,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  if (!isMaster) return refuse(response)
  if (request.method !== 'POST') {
    // nobody may lay it under a page of theirs to have it clicked
    response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8', 'X-Frame-Options': 'DENY' })
    response.end(readFileSync(join(import.meta.dirname, 'dev.html')))
    return
  }
  const { link: id, line } = JSON.parse(await read(request)) as { link?: string; line?: string }
  const link = [...game.links].find(one => one.id === id)
  const said = line ? (say({ game, link }, line) ?? '好') : ''
  response.writeHead(200, { 'Content-Type': 'application/json; charset=utf-8' })
  response.end(
    JSON.stringify({
      said,
      accounts: game.settings.gmAccounts,
      words: [...words].map(([word, { hint }]) => `${word} ${hint}`),
      links: [...game.links].map(({ id, account, player, isCross }) => ({
        id,
        name: `${account?.name ?? '未登录'} ${player?.role.name ?? ''}${isCross ? '（跨服）' : ''}`,
      })),
    }),
  )
}

async function read(request: IncomingMessage): Promise<string> {
  let text = ''
  for await (const part of request) if ((text += part).length > 0xffff) throw new RangeError('too long')
  return text
}
