/** A text of mails, either a title or a body. */
interface MailRow {
  id: string
  /** The placeholders begin with p{1}: the text of a mail is a list with the row's id first, and then value 1. */
  content: string
}

declare module '../../config/tables' {
  interface Tables {
    MailCfg: MailRow
  }
}

export type { MailRow }
