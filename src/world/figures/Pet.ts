import { Critter } from './Critter'

/** A partner (伙伴), who fights at its owner's side. The server moves it. */
export class Pet extends Critter {
  static override readonly className: string = 'Pet'
}
