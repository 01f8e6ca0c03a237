import { achievementNameIntoLocalized, specialAchievementNameIntoLocalized } from '@/core/achievements'
import type { Reward, RewardAchievement, SpecialReward } from '@/store/rewards'

export type RewardType = 'general' | 'special'

/** A reward of either type. */
export type AnyReward = Pick<Reward, 'id' | 'times' | 'text' | 'achievement_id' | 'achievement'>

export const ofAchievement = ({
  special_achievement_id,
  special_achievement,
  ...reward
}: SpecialReward): AnyReward => ({
  ...reward,
  achievement_id: special_achievement_id,
  achievement: special_achievement,
})

/** What a client has reached: "50 visits", "Birthday". */
export const achievementText = (type: RewardType, achievement?: RewardAchievement | null) =>
  achievement && (type === 'general' ? achievementNameIntoLocalized : specialAchievementNameIntoLocalized)(achievement)
