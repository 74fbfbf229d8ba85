export { SplashSence as default } from '../../SplashSence'
