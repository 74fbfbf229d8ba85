/** A text of mails: a title, or what stands in one, with placeholders p{1}, p{2}. */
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
