/** What the reward-points card says, by who shops. */

interface RewardsShopper {
  isSignedIn: boolean;
  /** Their account is linked to the programme. */
  isLinked: boolean;
  /** What this basket earns. */
  points: number;
}

/** The button signs a guest in, and enrols a shopper who isn't linked. Whoever is linked needs to learn no more. */
export function getKVZRewardsData({ isSignedIn, isLinked, points }: RewardsShopper) {
  if (!isSignedIn) {
    return {
      button: 'Login',
      message:
        'Tap here to log in and enrol for Kelvara Rewards. Earn with every purchase and redeem for discounts.',
      learnMore: 'Learn more',
    };
  }
  if (!isLinked) {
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
