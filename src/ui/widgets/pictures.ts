// Pictures that don't belong to a single feature.
import { BLUE, GOLD, GREY, JADE, type Pictures, RED } from './catalogue'

/** The colour of a star that isn't reached yet. */
const UNLIT = '#4b5557'

export default {
  names: {
    // stars of levels
    com_start0: { icon: 'round-star', color: UNLIT },
    com_start1: { icon: 'round-star', color: GOLD },
    com_start2: { icon: 'round-star', color: UNLIT },
    com_start3: { icon: 'round-star', color: RED },
    com_start4: { icon: 'round-star', color: '#c77df5' },
    star_0: { icon: 'round-star', color: UNLIT },
    star_1: { icon: 'round-star', color: GOLD },
    // before headings in the rules of events
    com_icon1: { icon: 'crossed-swords', color: GOLD },
    // whether an event is running
    kessrin_img1: { icon: 'open-gate', color: JADE },
    kessrin_img2: { icon: 'gate', color: GREY },
    // marks on what is locked, and red dots
    com_lock: { icon: 'padlock', color: GREY },
    com_red: { icon: 'plain-circle', color: RED },
    // the highest level (`MAX_LEVEL_ICON`)
    com_status1: { text: '满级' },
    com_status6: { text: '满级' },
    com_status7: { text: '满级' },
    com_status20: { text: '满级' },
    // marks on equipment that is better than the worn piece
    pub_isbetter: { icon: 'plain-arrow', color: JADE },
    pub_isbetter_red: { icon: 'plain-arrow', color: RED },
    // gems in texts
    icon1: { icon: 'cut-diamond', color: RED },
    icon2: { icon: 'crystal-shine', color: '#e58af5' },
  },
  words: {
    arrow: ['plain-arrow'],
    attack: ['crossed-swords', RED],
    auto: ['cycle', JADE],
    buwei: ['chest-armor'],
    exp: ['upgrade', BLUE],
    lingquan: ['water-fountain', BLUE],
    shenshu: ['fruit-tree', GOLD],
    help: ['help', BLUE],
    hongbao: ['envelope', RED],
    lianbao: ['cauldron', JADE],
    lingbao: ['floating-crystal', JADE],
    lingfu: ['scroll-unfurled', GOLD],
    map: ['treasure-map', '#e0a868'],
    message: ['chat-bubble', JADE],
    monster: ['wolf-head', RED],
    msg: ['chat-bubble', JADE],
    npc: ['person', JADE],
    pk: ['crossed-swords', RED],
    player: ['person', JADE],
    rank: ['trophy-cup', GOLD],
    red: ['plain-circle', RED],
    set: ['cog', GREY],
    shenji: ['bloody-sword', RED],
    shenquan: ['fist', GOLD],
    star: ['round-star', GOLD],
    xianqi: ['magic-lamp', JADE],
    xingyun: ['clover', JADE],
    xuanbing: ['crystal-cluster', BLUE],
    xunzhang: ['medal', GOLD],
    yuxi: ['stone-block', JADE],
  },
} satisfies Pictures
