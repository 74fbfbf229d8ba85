import { ComponentBase } from '../panels/UIBase'

/** Base of items that draw themselves from the entry that their list hands them. */
export abstract class ListItemComp extends ComponentBase {
  static override readonly className: string = 'ListItemComp'
  dataSource: unknown
  updateByDataSource(): void {}
}
