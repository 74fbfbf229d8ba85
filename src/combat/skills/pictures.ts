import { BLUE, GOLD, JADE, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    skill: ['spell-book', BLUE],
    jineng: ['spell-book', '#c77df5'],
  },
  /**
   * Skills by base id. All levels, and the small and the round form, use the same picture. A skill that isn't listed
   * has that of the first one in its group of ten: 14001 has that of 14000.
   */
  skills: {
    // warrior
    10000: ['spinning-sword', GOLD],
    10010: ['crescent-blade', '#a9dcf5'],
    10020: ['charging-bull', '#f0a050'],
    10030: ['piercing-sword', GOLD],
    10040: ['flaming-claw', RED],
    10050: ['dragon-spiral', JADE],
    10060: ['enrage', '#f0705a'],
    10070: ['grab', GOLD],
    10080: ['shield-reflect', '#a9dcf5'],
    10090: ['thunder-blade', '#8f8aff'],
    // mage
    11000: ['focused-lightning', BLUE],
    11010: ['fire-ray', '#8fe8f0'],
    11020: ['firewall', RED],
    11030: ['magic-shield', JADE],
    11040: ['frozen-orb', '#a9dcf5'],
    11050: ['burning-meteor', '#f0a050'],
    11060: ['thunder-struck', '#c77df5'],
    11070: ['vortex', '#8fe8f0'],
    11080: ['soul-vessel', '#c77df5'],
    11090: ['fire-silhouette', '#f0a050'],
    // taoist
    12000: ['fire-spell-cast', '#f0a050'],
    12010: ['poison-gas', '#9be05a'],
    12020: ['invisible', '#cfd8d8'],
    12030: ['energy-sword', BLUE],
    12040: ['tiger-head', GOLD],
    12050: ['lightning-dome', '#8fb8ff'],
    12060: ['rear-aura', '#c77df5'],
    12070: ['spiked-dragon-head', '#9fe8c8'],
    12080: ['beams-aura', GOLD],
    12090: ['manacles', '#c77df5'],
    // the healing spell of each job
    13070: ['healing', '#9be05a'],
    13170: ['healing', '#9be05a'],
    13270: ['healing', '#9be05a'],
    // for every job: skills of sets of gear, the inner force, the capture of souls
    14000: ['star-swirl', BLUE],
    15000: ['aura', '#9fe8d8'],
    15001: ['soul-vessel', '#c77df5'],
    // the player merged with his partner
    15100: ['tiger', '#a9dcf5'],
    19000: ['lotus-flower', RED],
    19002: ['big-wave', BLUE],
  },
} satisfies Pictures
