// The guide of the hall: how one gets on, with rewards for time in the game and for the hunts of the day.
import { feature } from '../../core/feature'
import { beginHunts, checkChallengeRewards, checkOnlineRewards } from './rewards'

declare module '../../core/events' {
  interface Events {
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
  newDay: beginHunts,
})
