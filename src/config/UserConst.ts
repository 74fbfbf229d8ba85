/**
 * The settings of a new character. Switches are 1 or 0; volumes and thresholds are percentages. Nothing reads these at
 * present: `autoAddFriends`, `autoSummonPet`, `autoUseSkills`, `autocastYinshenSkill`, `blockMyGuild`, `blockMyTeam`,
 * `blockOtherPet`, `blockOtherPetName`, `blockPickAni`, `refuseTrade`.
 */
export const userDefaults = {
  // ---- sound and picture ----
  musicOpen: 1,
  musicVol: 50,
  soundOpen: 1,
  soundVol: 50,
  /** The zoom of the map; see `cameraScale`. */
  sceneZoom: 50,
  showShake: 1,
  /** names over players */
  showName: 1,
  showHpBar: 1,
  showHpNum: 1,
  showMonster: 1,

  // ---- hiding and simplifying what is drawn: `block..` and `shield..` hide what they name ----
  /** Whether monsters have a simple model. */
  monsterSimple: 0,
  /** Whether other players have a simple model. */
  otherUserSimple: 0,
  blockOtherPetName: 0,
  blockPickAni: 0,
  /** monsters of quality 3 */
  blockBoss: 0,
  /** monsters of quality 4 and above */
  blockRareBoss: 0,
  blockPickPet: 1,
  blockSummoner: 0,
  blockHuoban: 0,
  blockOtherPet: 0,
  blockPlayer: 0,
  /** players who aren't enemies */
  blockPKFriend: 0,
  blockSkillEffect: 0,
  /** the numbers and words that float over a fight */
  blockFightTxt: 0,
  /** the effects that mark dropped items */
  blockDrapEffect: 0,
  blockFabao: 0,
  shieldTitle: 0,
  /** the titles of divine might (神威) */
  shieldFenghao: 0,
  shieldWing: 0,
  shieldHunhuan: 0,
  /** halos, including the player's own */
  shieldGuanHuan: 0,
  /** the player's own wings, fabao and soul ring */
  shieldSelfEffect: 0,
  blockMyGuild: 0,
  blockMyTeam: 0,
  /** Whether automatic shielding (hiding players and effects on crowded maps) is active. */
  autoBlocking: 0,
  /** Whether shielding while hanging up is on. All settings in `GuajiBlockKeys` follow it. */
  GuajiBlock: 0,

  // ---- protection during auto-fight ----
  /** Whether the player flees to the city when he has less than `useBackVPT` percent of his life. */
  autoUseBack: 1,
  useBackVPT: 10,
  /** Whether the player flees to another place of the map when he has less than `useRandomVPT` percent of his life. */
  autoUseRandomTeleport: 1,
  useRandomVPT: 30,
  /** Whether the player drinks a potion when he has less than `useHpDrugVPT` percent of his life. */
  autoUseHpDrug: 1,
  useHpDrugVPT: 60,
  /** Whether the player drinks a potion when he has less than `useMpDrugVPT` percent of his mana. */
  autoUseMpDrug: 1,
  useMpDrugVPT: 60,
  autoBuyDrug: 1,
  /** The range of automatic fighting: 1 limited, 2 the whole map, 0 not chosen. */
  autoGameScope: 0,
  /** It is sent to the server, but nothing reads it at present. */
  autoOfflineBagFull: 1,
  /** Up to two map ids for hanging up, joined by "&". */
  botGameMap: '',
  /** Whether automatic fights go without the warrior's half-moon slash against several enemies. */
  autoMove: 0,
  /** Whether experience pills are used as soon as they arrive. */
  autoUseExp: 0,
  /** Whether `autoUseExp` has been turned on for the player, which happens only once. */
  setAutoUseExp: 0,
  autoRecycle: 0,
  /** Whether gear that still brings a red packet is recycled for that first. */
  prioritizeRecyclingHB: 1,
  /** Whether the screen warns the player when he has little life left. */
  nearDeathWarning: 1,
  autoSummonPet: 1,
  autoUseSkills: 0,
  autoSkills: [] as string[],
  autocastYinshenSkill: 1,

  // ---- picking up ----
  /** Whether the player leaves drops alone that anybody may take. Some maps ignore this setting. */
  pickupOwn: 1,
  /** Whether the player leaves all items to his pet while it is out, although the name says the opposite. */
  isSelfPickup: 1,

  // ---- skills by job: fs mage, ds taoist, zs warrior; sx and nz are skills for all jobs ----
  // `constants.ts` has the skills in English. A setting without a comment is 1 if automatic fights use the skill.
  /** Whether automatic fights use lightning. */
  fs_leidianshu_set: 1,
  /** Whether the beam of light replaces lightning and the ice storm. */
  fs_jiguangdianying_set: 0,
  /** Whether automatic fights use the ice storm. */
  fs_bingpaoxiao_set: 0,
  /** Whether a click on the ground casts the wall of fire, instead of making the player walk there. */
  fs_huoqiang_auto: 0,
  fs_mofadun_auto: 1,
  ds_shidushu_auto: 1,
  ds_zhaohuan_auto: 1,
  ds_yinshenshu_auto: 1,
  ds_zhaohuangulong_auto: 1,
  zs_banyue_auto: 1,
  zs_yeman_auto: 0,
  /** Whether automatic fights use the skill of the zodiac gear (生肖). */
  sx_skill_auto: 1,
  /** Whether automatic fights use the skills of Nezha (哪吒). */
  nz_skill_auto: 1,
  /** Whether the skill of the zodiac gear shakes the screen. */
  sx_skill_shake: 1,
  /** Whether the player spares monsters that belong to others, although the name says the opposite. */
  attack_other_monster: 0,
  /** Whether automatic fights prefer hostile players nearby to monsters. */
  attack_fanji_auto: 0,
  autoSheHun: 0,
  /** The lowest level of monsters whose souls are captured, as an index in the list of the settings window. */
  autoSheHunLv: 0,

  // ---- other players, notices ----
  autoAddFriends: 1,
  autoJoinTeam: 1,
  friendsOnlineWarning: 0,
  refuseFriend: 0,
  refuseTrade: 0,
  refuseGuild: 0,
  hideAnnouncement: 0,
  /** Whether a bubble shows the number of unread lines of the chat. */
  chatTishi: 1,

  // ---- values that single features remember ----
  // nothing reads the next three at present
  playerLv: 40,
  lastItem2Recharge: 0,
  pet_time: 0,
  /** The player's first steps in the workshop of divine gear: 1 after the first piece, 2 after the first appraisal. */
  dazao_num: 0,
  /** How many times a full bag was an occasion to offer red packets. After the second time `BagMark` offers none. */
  bag_full_num: 0,
  /** Nothing reads it at present. */
  zhiliaoshured_num: 0,
  /** Which hunted destinies the player gives up: an index in the list of the window. */
  engulfQuality: 0,
  /** Whether the animation of hunting destinies is skipped, and that of the treasury of mirrors. */
  liemingSkipAni: 1,
  baoJianSkipAni: 0,
  /** 1 if the player wants no calls for help with bosses. It only holds until he has won a prize that day. */
  setAssistKey: 0,
  /** The highest number of rebirths for which found gear is recycled. */
  xunbao_recycle_lv: 21,
  /** How many results of the winter draw are marked as new. */
  shengdan_choujiang_new_get: 0,
  /** Which spirits the player recycles: an index in the list of the window. */
  QLRecycleQuality: 0,
}

/** The camera's scale for a value of `sceneZoom`. */
export const cameraScale = (sceneZoom: number): number => 1.5 - sceneZoom / 100

/** Settings without a default value. */
const unset = {
  /** The settings that were on before automatic shielding began, joined by ",". */
  autoBlockingLink: 'autoBlockingLink',
  /** The settings that were on before shielding while hanging up began, joined by ",". */
  guajiBlockLink: 'guajiBlockLink',
  /** The hour in which the player was last invited to the guild's bosses. */
  familyBossShowTime: 'familyBossShowTime',
  /** The number of rebirths by which the guild's store is filtered. */
  familyStoreLimitLevel: 'familyStoreLimitLevel',
  /** The end of the offer for the first recharge, in ms. */
  firstRechargeBubbleTime: 'firstRechargeBubbleTime',
  /** Whether the quick slots have ever held items. If so, the player has emptied them on purpose. */
  hadItemKeys: 'hadItemKeys',
  /** Whether the player has opened the window of frenzy. Only that window reads it at present. */
  kuangbaozhili_task: 'kuangbaozhili_task',
} as const

/** The names of all settings, each as a text that equals its name, and the name under which they are stored. */
export const UserConst = {
  ...(Object.fromEntries(Object.keys(userDefaults).map(key => [key, key])) as {
    readonly [K in keyof typeof userDefaults]: K
  }),
  ...unset,
  /** The character's full name at login. */
  saveName: '',
}

/**
 * Prefix of the settings for steps of guides. They are 1 once the player doesn't need the step any more. The server
 * stores them, too.
 */
export const GUIDE_PREFIX = 'guide_'

/** The settings that automatic shielding turns on. */
export const AutoBlockKeys = [
  UserConst.blockOtherPet,
  UserConst.blockPickPet,
  UserConst.blockSummoner,
  UserConst.blockFabao,
  UserConst.blockHuoban,
  UserConst.shieldHunhuan,
  UserConst.shieldGuanHuan,
  UserConst.shieldTitle,
  UserConst.shieldWing,
  UserConst.shieldFenghao,
  UserConst.otherUserSimple,
  UserConst.shieldSelfEffect,
] as const

/** The settings that follow `GuajiBlock`. */
export const GuajiBlockKeys = [
  UserConst.blockOtherPet,
  UserConst.blockPickPet,
  UserConst.blockSummoner,
  UserConst.blockFabao,
  UserConst.blockHuoban,
  UserConst.shieldHunhuan,
  UserConst.shieldGuanHuan,
  UserConst.shieldTitle,
  UserConst.shieldWing,
  UserConst.monsterSimple,
  UserConst.blockFightTxt,
  UserConst.blockSkillEffect,
  UserConst.blockDrapEffect,
] as const
