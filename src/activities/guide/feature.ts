// The red dot of the guide (秘籍): lit while a reward for time in the game or for killed monsters can be claimed.
import { feature } from '../../core/feature'
import { checkChallengeRewards, checkOnlineRewards, resetHunts } from './rewards'

declare module '../../core/events' {
  interface Events {
    /** The state of a reward for time in the game has changed. */
    ONLINE_REWARDS_CHANGE: []
  }
}

export default feature({
  redDots: {
    miji: {
      hint: 'so_miji',
      isDue: () => checkOnlineRewards() || checkChallengeRewards(),
      events: ['ONLINE_REWARDS_CHANGE', 'TASK_KILL_CHANGE', 'TASK_CHANGE'],
    },
  },
  newDay: resetHunts,
})
