import { DataManager } from '../../config/DataManager'

const tables = { wing: ['WingResCfg', 'WingSkinCfg'], fabao: ['FabaoResCfg', 'FabaoSkinCfg'] } as const

/** The model of a wing or fabao that a player wears: kind 1 is a tier, 2 a skin. 0 for none. */
export function modelOfLook(what: keyof typeof tables, kind: number, id: string | number): number {
  const table = tables[what][kind - 1]
  return (table && DataManager.getData(table, id)?.res) || 0
}
