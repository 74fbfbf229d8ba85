import { UIPanel } from '../../ui/panels/UIPanel'

/** The edges of the screen glow red: the player may die any moment. */
export default class DangerPanel extends UIPanel {}
