/** The promo code on a basket: which one it is, was or may become, and the ways to change it. */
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

/** Offers with what they save, instead of mere codes. It has reports of its own. */
export const getShowNewPromoCodeOffer = (state: RootState) =>
  getReactConfigStateSelector(state).showNewPromoCodeOffer ?? false;

export const reportOfferEvent = (eventAction: string, eventLabel: string) =>
  void newGaEventTracker({ eventCategory: 'Cart', eventAction, eventLabel }, 'BestPricePromotionWithLabel');

export function usePromoCodes(place: 'card' | 'drawer') {
  const { dispatch, getState } = useStore<RootState>();
  const isNewPromoCodeCall = useSelector(getShowNewPromoCodeOffer);
  const isChanging = useSelector(getBasketProcessingStatus);
  const form = useSelector(getUserPromoVoucherFormData);
  const { selectedCode, apiErrorMessage } = form;
  const applied = useSelector(getAppliedCartPromotion)?.voucherCode ?? '';
  useAutoDismiss(!!apiErrorMessage && form, ERROR_DURATION_MS, () =>
    dispatch(resetApplyPromoVoucherReducerState()),
  );

  return {
    applied,
    /** While the services are asked, and as long as their refusal stands, it is the one that was tapped. */
    chosen: (isChanging || apiErrorMessage) && selectedCode ? selectedCode : applied,
    refusalOf: (code: string) => (code === selectedCode ? apiErrorMessage : ''),
    apply(code: string) {
      // The second of two quick taps.
      if (getBasketProcessingStatus(getState())) return;
      dispatch(updateUserSelectedPromoVoucher({ selectedCode: code }));
      dispatch(
        applyVoucherAction({
          voucherType: 'PROMO_VOUCHER',
          isNewPromoCodeCall,
          fromCard: place === 'card',
        }),
      );
      if (isNewPromoCodeCall) reportOfferEvent(`Clicked from ${place}`, code);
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
      if (isNewPromoCodeCall) reportOfferEvent(`Coupon removed from ${place}`, code);
    },
  };
}
