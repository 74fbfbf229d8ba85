import { readFileSync } from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { join } from 'node:path'
import { commands, runCommand } from '../base/gmConsole'
import type { Game } from '../Game'
import type { Origin } from '../Link'
import { refuse } from './gate'

/** The page `/dev`, on which a game master runs commands for any connection. */
export async function serveDevPage(
  game: Game,
  { isMaster }: Origin,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  if (!isMaster) return refuse(response)
  if (request.method !== 'POST') {
    // no other page may embed this one to steal clicks
    response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8', 'X-Frame-Options': 'DENY' })
    response.end(readFileSync(join(import.meta.dirname, 'dev.html')))
    return
  }
  const { link: linkId, line } = JSON.parse(await read(request)) as { link?: string; line?: string }
  const link = [...game.links].find(({ id }) => id === linkId)
  const said = line ? (runCommand({ game, link }, line) ?? '好') : ''
  response.writeHead(200, { 'Content-Type': 'application/json; charset=utf-8' })
  response.end(
    JSON.stringify({
      said,
      accounts: game.settings.gmAccounts,
      words: [...commands].map(([word, { hint }]) => `${word} ${hint}`),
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
