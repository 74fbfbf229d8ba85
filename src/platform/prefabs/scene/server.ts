export { ServerSence as default } from '../../ServerSence'
