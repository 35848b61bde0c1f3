/** Applies and removes promo codes, and reports the taps of the shopper. */
import { useSelector, useStore } from 'react-redux';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { newGaEventTracker } from '@/services/reports';
import { handleCartPromocodeSectionEventData } from '@/services/reports/cartEventData';
import type { RootState } from '@/shell/store/reducers';
import { useAutoDismiss } from '@/ui/useAutoDismiss';
import { getAppliedCartPromotion } from '../../state/cart';
import {
  getUserPromoVoucherFormData,
  resetApplyPromoVoucherReducerState,
  updateUserSelectedPromoVoucher,
} from '../../state/forms';
import { getBasketProcessingStatus } from '../../state/page';
import { applyVoucherAction, removeVoucherAction } from '../../state/requests';

const ERROR_DURATION_MS = 2500;

/**
 * Whether the shop has the new offers section, which shows how much an offer saves. Taps there are reported as other
 * events.
 */
export const getShowNewPromoCodeOffer = (state: RootState) =>
  getReactConfigStateSelector(state).showNewPromoCodeOffer ?? false;

export const reportOfferEvent = (eventAction: string, eventLabel: string) =>
  void newGaEventTracker({ eventCategory: 'Cart', eventAction, eventLabel }, 'BestPricePromotionWithLabel');

/** `source`: whether the shopper taps on the offer in the basket or on one in the drawer. */
export function usePromoCodes(source: 'card' | 'drawer') {
  const { dispatch, getState } = useStore<RootState>();
  const isNewPromoCodeCall = useSelector(getShowNewPromoCodeOffer);
  const isChanging = useSelector(getBasketProcessingStatus);
  const form = useSelector(getUserPromoVoucherFormData);
  const { selectedCode, apiErrorMessage } = form;
  const appliedCode = useSelector(getAppliedCartPromotion)?.voucherCode ?? '';
  useAutoDismiss(!!apiErrorMessage && form, ERROR_DURATION_MS, () =>
    dispatch(resetApplyPromoVoucherReducerState()),
  );
  // The radio button of a tapped code is selected at once. If the code is rejected, it stays selected beside its error.
  const isShowingTappedCode = !!selectedCode && (isChanging || !!apiErrorMessage);

  return {
    appliedCode,
    highlightedCode: isShowingTappedCode ? selectedCode : appliedCode,
    /** Returns the error message for a code that was rejected, otherwise an empty text. */
    getError: (code: string) => (code === selectedCode ? apiErrorMessage : ''),
    apply(code: string) {
      // Ignore the second of two quick taps.
      if (getBasketProcessingStatus(getState())) return;
      dispatch(updateUserSelectedPromoVoucher({ selectedCode: code }));
      dispatch(
        applyVoucherAction({
          voucherType: 'PROMO_VOUCHER',
          isNewPromoCodeCall,
          fromCard: source === 'card',
        }),
      );
      if (isNewPromoCodeCall) reportOfferEvent(`Clicked from ${source}`, code);
      else {
        void handleCartPromocodeSectionEventData({
          eventType: 'PROMO_CODE_SELECTED',
          data: { eventLabel: code },
        });
      }
    },
    remove(code: string) {
      if (getBasketProcessingStatus(getState())) return;
      dispatch(resetApplyPromoVoucherReducerState());
      dispatch(removeVoucherAction({ voucherCode: code, voucherType: 'PROMO_VOUCHER', isNewPromoCodeCall }));
      if (isNewPromoCodeCall) reportOfferEvent(`Coupon removed from ${source}`, code);
    },
  };
}
