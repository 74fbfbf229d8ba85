import { unsent } from '../protocol/codec'

/** Lists of people, which are made from longer descriptions of them. */
const people = ['TeamBuilder', 'FamilyMemberBuilder', 'Member', 'FamilyApply', 'SixTowerPlayer']

unsent.report = (message, name) => {
  if (!people.includes(message)) throw new Error(`the message ${message} has no field "${name}"`)
}
