// What starts and ends with a character in the main scene. The calls run in the order in which they stand here;
// each room fills the one with the name of its class.
import { need } from '../engine/needs'

const later = (): void => {}

/** The player's record and figure are there; the main screen isn't yet. */
export const initManager = need('INIT_MANAGER', {
  SysOpenManager: later,
  ChatManager: later,
  UserConfigManager: later,
  ShopManager: later,
  SkillControl: later,
  QuickBarManager: later,
  TishengManager: later,
  RedPointManager: later,
  JuBaoPenManager: later,
})

/** The main screen has started. */
export const clientInit = need('CLIENT_INIT_OVER', {
  PopManager: later,
  PickManager: later,
  PetPickManager: later,
  SocialManager: later,
  AIManager: later,
  KeyCodeManager: later,
  FamilyManager: later,
  ActiveManager: later,
  GuideManager: later,
  RechargeManager: later,
})

/** The server has been asked for what those above need. */
export const clientReady = need('CLIENT_INIT_OVER', {
  ItemManager: later,
  UIManager: later,
})

/** The main scene goes. */
export const sceneEnd = need('the end of the scene', {
  SysOpenManager: later,
  ChatManager: later,
  UserConfigManager: later,
  PickManager: later,
  PetPickManager: later,
  KeyCodeManager: later,
  ItemManager: later,
  NetAPI: later,
  MapManager: later,
  SocialManager: later,
  ActiveManager: later,
  FamilyManager: later,
  RechargeManager: later,
  JuBaoPenManager: later,
})
