import { Critter } from './Critter'

/** A partner, who fights beside its owner. The server moves it. */
export class Pet extends Critter {
  static override readonly className: string = 'Pet'
}
