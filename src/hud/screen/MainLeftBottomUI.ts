import { UIBase } from '../../ui/panels/UIBase'

/** The lower left part of the desktop's screen, which is empty so far. */
export default class MainLeftBottomUI extends UIBase {}
