import { UIBase } from '../../ui/panels/UIBase'

/** A place that has nothing to show so far. */
export default class MainLeftBottomUI extends UIBase {}
