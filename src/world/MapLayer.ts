import { MapGrid } from './MapGrid'

export class MapLayer extends MapGrid {
  static instance: MapLayer | null = null
}
