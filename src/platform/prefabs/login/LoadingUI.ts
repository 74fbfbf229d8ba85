export { LoadingUI as default } from '../../LoadingUI'
