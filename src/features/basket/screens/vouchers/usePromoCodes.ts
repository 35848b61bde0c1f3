import { useSelector, useStore } from 'react-redux';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { reportAnalyticsEvent } from '@/services/reports';
import { reportPromoCodeEvent } from '@/services/reports/cartEventData';
import type { RootState } from '@/shell/store/reducers';
import { useAutoDismiss } from '@/ui/useAutoDismiss';
import { getAppliedCartPromotion } from '../../state/cart';
import {
  getUserPromoVoucherFormData,
  resetApplyPromoVoucherReducerState,
  updateUserSelectedPromoVoucher,
} from '../../state/forms';
import { isBasketProcessing } from '../../state/page';
import { applyVoucherAction, removeVoucherAction } from '../../state/requests';

const ERROR_DURATION_MS = 2500;

/**
 * Checks whether the shop has the new offers section, which shows how much an offer saves. Taps in that section are
 * reported to analytics with different events.
 */
export const hasNewOffersSection = (state: RootState) =>
  getConfiguration(state).showNewPromoCodeOffer ?? false;

export const reportOfferEvent = (eventAction: string, eventLabel: string) =>
  void reportAnalyticsEvent(
    { eventCategory: 'Cart', eventAction, eventLabel },
    'BestPricePromotionWithLabel',
  );

/**
 * Returns which promo code is applied, and functions that apply and remove promo codes. `source` says whether the
 * shopper taps on the card in the basket or in the drawer, and is part of the analytics events.
 */
export function usePromoCodes(source: 'card' | 'drawer') {
  const { dispatch, getState } = useStore<RootState>();
  const isNewOffersSection = useSelector(hasNewOffersSection);
  const isChanging = useSelector(isBasketProcessing);
  const form = useSelector(getUserPromoVoucherFormData);
  const { selectedCode: tappedCode, apiErrorMessage } = form;
  const appliedCode = useSelector(getAppliedCartPromotion)?.voucherCode ?? '';
  const formWithError = apiErrorMessage ? form : null;
  useAutoDismiss(formWithError, ERROR_DURATION_MS, () => dispatch(resetApplyPromoVoucherReducerState()));
  // Highlight the tapped code before the backend responds. A rejected code stays highlighted while its error is shown.
  const isShowingTappedCode = !!tappedCode && (isChanging || !!apiErrorMessage);

  return {
    appliedCode,
    highlightedCode: isShowingTappedCode ? tappedCode : appliedCode,
    /** Returns the error message for a code that was rejected, otherwise an empty text. */
    getError: (code: string) => (code === tappedCode ? apiErrorMessage : ''),
    apply(code: string) {
      // Ignore the second of two quick taps, which may come before the loading overlay appears.
      if (isBasketProcessing(getState())) return;
      // The saga that applies the code reads it from this form.
      dispatch(updateUserSelectedPromoVoucher({ selectedCode: code }));
      dispatch(
        applyVoucherAction({
          voucherType: 'PROMO_VOUCHER',
          isNewPromoCodeCall: isNewOffersSection,
          fromCard: source === 'card',
        }),
      );
      if (isNewOffersSection) reportOfferEvent(`Clicked from ${source}`, code);
      else {
        void reportPromoCodeEvent({
          eventType: 'PROMO_CODE_SELECTED',
          data: { eventLabel: code },
        });
      }
    },
    remove(code: string) {
      if (isBasketProcessing(getState())) return;
      dispatch(resetApplyPromoVoucherReducerState());
      dispatch(
        removeVoucherAction({
          voucherCode: code,
          voucherType: 'PROMO_VOUCHER',
          isNewPromoCodeCall: isNewOffersSection,
        }),
      );
      if (isNewOffersSection) reportOfferEvent(`Coupon removed from ${source}`, code);
    },
  };
}
