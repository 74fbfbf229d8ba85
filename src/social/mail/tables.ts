/** A text of mails, either a title or a body, with the placeholders p{1}, p{2}. */
interface MailRow {
  id: string
  content: string
}

declare module '../../config/tables' {
  interface Tables {
    MailCfg: MailRow
  }
}

export type { MailRow }
