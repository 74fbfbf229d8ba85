import { ComponentBase } from '../panels/UIBase'

/** Base class of items that draw themselves from the entry that their list sets. */
export abstract class ListItemComp extends ComponentBase {
  static override readonly className: string = 'ListItemComp'
  /** The entry. */
  dataSource: unknown
  /** Called when the list has set `dataSource`, or when the entry has changed: shows it. */
  updateByDataSource(): void {}
}
