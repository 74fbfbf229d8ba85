export { ProtoId } from './gen/ids'
