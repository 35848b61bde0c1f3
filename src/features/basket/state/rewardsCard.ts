interface RewardsShopper {
  isSignedIn: boolean;
  /** Whether the shopper has enrolled in the rewards programme. */
  isEnrolled: boolean;
  /** Reward points that the shopper gets if they buy the products in the basket. */
  points: number;
}

/**
 * Returns the texts of the rewards card. Its button lets a guest sign in, and lets other shoppers enrol. Shoppers who
 * have enrolled only see how many points they get.
 */
export function getRewardsCardTexts({ isSignedIn, isEnrolled, points }: RewardsShopper) {
  if (!isSignedIn) {
    return {
      button: 'Login',
      message:
        'Tap here to log in and enrol for Kelvara Rewards. Earn with every purchase and redeem for discounts.',
      learnMore: 'Learn more',
    };
  }
  if (!isEnrolled) {
    return {
      button: 'Enrol now',
      message: `Tap now to enrol for Kelvara Rewards and get ${points} points with this purchase and redeem for discounts in next eligible purchase(s)`,
      learnMore: 'Learn more',
    };
  }
  return {
    message: `Get ${points} points with this purchase and redeem on the payment page in next eligible purchase(s)`,
  };
}

/** Names under which the web shop uses this code. */
export { getRewardsCardTexts as getKVZRewardsData };
