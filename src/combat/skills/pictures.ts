import { BLUE, GOLD, JADE, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    skill: ['spell-book', BLUE],
    jineng: ['spell-book', '#c77df5'],
  },
  /** By their base id; levels and the small and round forms share the picture. */
  skills: {
    10000: ['spinning-sword', GOLD],
    10010: ['crescent-blade', '#a9dcf5'],
    10020: ['charging-bull', '#f0a050'],
    10030: ['piercing-sword', GOLD],
    10040: ['flaming-claw', RED],
    10050: ['dragon-spiral', JADE],
    10060: ['enrage', '#f0705a'],
    15000: ['aura', '#9fe8d8'],
    10070: ['grab', GOLD],
    10080: ['shield-reflect', '#a9dcf5'],
    11000: ['focused-lightning', BLUE],
    11010: ['fire-ray', '#8fe8f0'],
    11020: ['firewall', RED],
    11030: ['magic-shield', JADE],
    11040: ['frozen-orb', '#a9dcf5'],
    11050: ['burning-meteor', '#f0a050'],
    11060: ['thunder-struck', '#c77df5'],
    11070: ['vortex', '#8fe8f0'],
    11080: ['soul-vessel', '#c77df5'],
    12000: ['fire-spell-cast', '#f0a050'],
    12010: ['poison-gas', '#9be05a'],
    12020: ['invisible', '#cfd8d8'],
    12030: ['energy-sword', BLUE],
    12040: ['tiger-head', GOLD],
    12050: ['lightning-dome', '#8fb8ff'],
    12060: ['rear-aura', '#c77df5'],
    12080: ['beams-aura', GOLD],
    12090: ['manacles', '#c77df5'],
    14000: ['star-swirl', BLUE],
    15001: ['soul-vessel', '#c77df5'],
    // player and partner as one
    15100: ['tiger', '#a9dcf5'],
    19000: ['lotus-flower', RED],
  },
} satisfies Pictures
