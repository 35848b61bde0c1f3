/** Reward points that pay for a part of the order: how many the shopper can use, and their value in rupees. */
import { roundPrice } from '@/services/amounts';
import { WATCH_UPDATE_KVZ_POINTS_REQUEST } from './actionTypes';
import type { DeductionRequest } from './deductions';
import type { LoyaltyInfo } from './paymentDetails';

export interface PointsRequest extends DeductionRequest {
  /** Number of points as the shopper has typed it. 0 removes the points from the cart. */
  userKvzPoints: string | number;
}
export const applyRewardPoints = (payload: PointsRequest) => ({
  type: WATCH_UPDATE_KVZ_POINTS_REQUEST,
  payload,
});

export const convertPointsToRupees = (points: string | number, valuePerPoint: number) =>
  roundPrice(Number(points) * valuePerPoint);

type PointLimits = Pick<LoyaltyInfo, 'minRedeemablePoints' | 'maxRedeemablePoints' | 'valuePerPoint'>;

/**
 * Checks the number of points that the shopper has typed, and converts it to rupees. `points` can be an invalid number,
 * such as "1.2.3".
 */
export function checkTypedPoints(points: string, limits: PointLimits) {
  const { minRedeemablePoints: minimum = 0, maxRedeemablePoints: maximum = 0, valuePerPoint = 0 } = limits;
  const canRedeem = !!minimum && !!maximum && !!valuePerPoint;
  const isWithinLimits = Number(points) >= minimum && Number(points) <= maximum;
  const isEmpty = !points;
  // If the shopper can't redeem any points, even an empty field shows the error.
  const isValid = canRedeem && (isEmpty || isWithinLimits);
  return {
    kvzPointsInRupees: isValid ? convertPointsToRupees(points, valuePerPoint) : 0,
    enableApplyButton: isValid && !isEmpty,
    errorStatus: !isValid,
  };
}

/** Names under which the web shop uses this code. */
export {
  applyRewardPoints as applyKvzPointsActions,
  checkTypedPoints as getUpdatedKvzPointsWithRupeesState,
  convertPointsToRupees as convertKVZPointsToRupees,
};
