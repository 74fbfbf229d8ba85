import { DataManager } from '../../config/DataManager'

const tables = { wing: ['WingResCfg', 'WingSkinCfg'], fabao: ['FabaoResCfg', 'FabaoSkinCfg'] } as const

/** The model of a wing or fabao. Kind 1 is a tier, 2 a skin; the model is 0 if there is none. */
export function modelOfLook(look: keyof typeof tables, kind: number, id: string | number): number {
  const table = tables[look][kind - 1]
  return (table && DataManager.getData(table, id)?.res) || 0
}
