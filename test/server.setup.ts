// Makes a test fail if the server sends a value for which the message has no field: the client would never get it.
import { unsent } from '../protocol/codec'

/** Messages about people. They are made from longer descriptions, whose other values they don't need. */
const people = ['TeamBuilder', 'FamilyMemberBuilder', 'Member', 'FamilyApply', 'SixTowerPlayer']

unsent.report = (message, name) => {
  if (!people.includes(message)) throw new Error(`the message ${message} has no field "${name}"`)
}
