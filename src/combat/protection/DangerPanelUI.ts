import { UIPanel } from '../../ui/panels/UIPanel'

/** A red glow at the edges of the screen, which warns the player that he is close to death. */
export default class DangerPanel extends UIPanel {}
