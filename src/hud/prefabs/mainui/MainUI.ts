export { MainUI as default } from '../../MainUI'
