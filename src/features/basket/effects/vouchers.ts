/** Applies promo codes and refund vouchers to the cart, and removes them. */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import {
  CART_PINCODE_DETAILS_API_ERROR_MESSAGE,
  GET_CART_DETAILS_API_METHOD_NAME,
  PINCODE_DETAILS_API_METHOD_NAME,
} from '@/config/appConstants';
import { AlertManager, TOAST_TYPE } from '@/services/alerts/alertManager';
import { reportAnalyticsEvent } from '@/services/reports';
import { reportPromoCodeEvent } from '@/services/reports/cartEventData';
import { requestAsShopper } from '@/services/session/shopper';
import { type StartAction, watch } from '@/services/workers';
import type { RootState } from '@/shell/store/reducers';
import { applyVoucherApi, removeVoucherApi, type VoucherApplyResult } from '../api/vouchers';
import { INITIATE_APPLY_VOUCHER, INITIATE_REMOVE_VOUCHER } from '../state/actionTypes';
import { getAppliedCartPromotion, getInvalidVouchers } from '../state/cart';
import {
  applyPromoVoucherAPIError,
  getUserPromoVoucherFormData,
  updateBasketRefundVoucherForm,
  updateUserSelectedPromoVoucher,
} from '../state/forms';
import {
  APPLY_VOUCHER_ERROR,
  APPLY_VOUCHER_METHOD_NAME,
  APPLY_VOUCHER_SUCCESS,
  INCORRECT_REFUND_VOUCHER_CODE,
  PROMO_VOUCHER_REMOVED_SUCCESSFULY,
  REFUND_VOUCHER_REMOVED_SUCCESSFULY,
  REMOVE_PROMO_VOUCHER_FAILED,
  REMOVE_REFUND_VOUCHER_FAILED,
  REMOVE_VOUCHER_METHOD_NAME,
  UPDATE_CART_DETAILS_ERROR_POST_APPLY_VOUCHER_API_SUCCESS,
  UPDATE_CART_DETAILS_ERROR_POST_REMOVE_PROMO_VOUCHER_API_SUCCESS,
  UPDATE_CART_DETAILS_ERROR_POST_REMOVE_REFUND_VOUCHER_API_SUCCESS,
  VOUCHER_ALREADY_APPLIED,
} from '../state/messages';
import { getCartDrawer, hideCartDrawer } from '../state/page';
import type { VoucherToApply, VoucherToRemove } from '../state/requests';
import { type CartStep, tryToChangeBasket } from './cartChanges';
import { REFRESH_STEPS } from './refreshCart';

const DELIVERY_ERROR_MESSAGE = { [PINCODE_DETAILS_API_METHOD_NAME]: CART_PINCODE_DETAILS_API_ERROR_MESSAGE };

/** Returns the name of the analytics event for a voucher in the new offers section. */
function getOfferEventAction({ fromCard, voucherType }: VoucherToApply, isApplied: boolean) {
  if (voucherType !== 'PROMO_VOUCHER') return isApplied ? 'Voucher success' : 'Voucher failed';
  const source = fromCard ? 'card' : 'drawer';
  return isApplied ? `Applied from ${source} - Success` : `Failed from ${source} - Failed`;
}

function reportVoucherResult(voucher: VoucherToApply, code: string, isApplied: boolean) {
  const { isNewPromoCodeCall: isFromNewOffersSection } = voucher;
  if (isFromNewOffersSection) {
    const eventAction = getOfferEventAction(voucher, isApplied);
    void reportAnalyticsEvent(
      { eventCategory: 'Cart', eventAction, eventLabel: code },
      'BestPricePromotionWithLabel',
    );
    return;
  }
  const eventAction = isApplied ? 'promoapplysuccess' : 'promoapplyfail';
  const data = { eventAction, eventLabel: code };
  void reportPromoCodeEvent({ eventType: 'APPLY_VOUCHER_OR_PROMO_CODE_API_STATUS', data });
}

function* removeVoucher({
  voucherCode,
  isNewPromoCodeCall: isFromNewOffersSection,
}: Omit<VoucherToRemove, 'voucherType'>) {
  yield* requestAsShopper(removeVoucherApi, { voucherCode });
  // The new offers section itself reports the removal to analytics.
  if (isFromNewOffersSection) return;
  const data = { eventLabel: voucherCode };
  void reportPromoCodeEvent({ eventType: 'PROMO_CODE_REMOVED', data });
}

const getAppliedPromoCode = (state: RootState) => getAppliedCartPromotion(state)?.voucherCode ?? '';

/** Returns the promo code that a new one replaces. An expired code must be replaced too, because it blocks new ones. */
const getPromoCodeToReplace = (state: RootState) =>
  getAppliedPromoCode(state) ||
  getInvalidVouchers(state).find(({ type }) => type === 'PromotionVoucher')?.voucherCode;

const isPromoCodeDrawerOpen = (state: RootState) => getCartDrawer(state).type === 'SHOW_PROMOCODE_DRAWER';

/** Shows in the form whether the code was accepted. Promo codes and refund vouchers have different forms. */
function* showVoucherResult(
  { voucherType }: VoucherToApply,
  code: string,
  result: VoucherApplyResult,
): SagaGenerator<void> {
  if (voucherType === 'REFUND_VOUCHER') {
    yield* put(updateBasketRefundVoucherForm(result));
    return;
  }
  if (result.status === 'error') {
    yield* put(applyPromoVoucherAPIError({ selectedCode: code, apiErrorMessage: result.message }));
    return;
  }
  // Select the code that the basket shows. If the basket couldn't be refreshed, this is still the old code.
  const appliedCode = yield* select(getAppliedPromoCode);
  yield* put(updateUserSelectedPromoVoucher({ selectedCode: appliedCode }));
}

/**
 * Returns functions that remove the old promo code before a new one is applied, and apply the old one again if the new
 * one is rejected. A refund voucher replaces no other code, so for these vouchers the functions do nothing.
 */
function createPromoCodeReplacement(voucher: VoucherToApply, newCode: string) {
  const { voucherType } = voucher;
  let removedCode: string | undefined;
  return {
    hasRemovedCode: () => !!removedCode,
    *removeOldCode(): SagaGenerator<void> {
      const oldCode = yield* select(getPromoCodeToReplace);
      if (voucherType !== 'PROMO_VOUCHER' || !oldCode || oldCode === newCode) return;
      removedCode = oldCode;
      yield* removeVoucher({ ...voucher, voucherCode: oldCode });
    },
    *restoreOldCode(): SagaGenerator<void> {
      if (removedCode) yield* requestAsShopper(applyVoucherApi, { voucherCode: removedCode, voucherType });
    },
  };
}

/**
 * Applies the code to the cart. A new promo code replaces the old one, because a cart can have only one. Returns
 * `hasFailed: true` if a request failed. Otherwise `result` says whether the backend accepted the code.
 */
function* applyVoucher(voucher: VoucherToApply, code: string) {
  const { voucherType } = voucher;
  const { hasRemovedCode, removeOldCode, restoreOldCode } = createPromoCodeReplacement(voucher, code);
  let hasSentCode = false;
  let result: VoucherApplyResult = { refundCode: code, status: 'error', message: APPLY_VOUCHER_ERROR };
  const isAccepted = () => result.status === 'success';

  function* applyNewCode(): SagaGenerator<void> {
    // If the request fails, this step runs again.
    const isRetry = hasSentCode;
    hasSentCode = true;
    const response = yield* requestAsShopper(applyVoucherApi, { voucherCode: code, voucherType });
    // If the response of the first attempt was lost, the retry reports that the code is already applied.
    const hasFirstAttemptWorked = isRetry && response.message === VOUCHER_ALREADY_APPLIED;
    result = hasFirstAttemptWorked
      ? { refundCode: '', status: 'success', message: APPLY_VOUCHER_SUCCESS }
      : response;
    reportVoucherResult(voucher, code, isAccepted());
  }

  /** Lets the shopper keep their old discount if they don't get the new one. */
  function* restoreOldCodeIfNeeded(): SagaGenerator<void> {
    if (!isAccepted()) yield* restoreOldCode();
  }

  // A rejected code doesn't change the cart, unless an old code was removed for it.
  const refreshSteps = REFRESH_STEPS.map(
    (refresh): CartStep =>
      function* refreshIfChanged() {
        const hasCartChanged = hasRemovedCode() || isAccepted();
        if (hasCartChanged) yield* refresh();
      },
  );

  const isSuccessful = yield* tryToChangeBasket({
    steps: [removeOldCode, applyNewCode, restoreOldCodeIfNeeded, ...refreshSteps],
    apiName: APPLY_VOUCHER_METHOD_NAME,
    errorMessages: {
      ...DELIVERY_ERROR_MESSAGE,
      [GET_CART_DETAILS_API_METHOD_NAME]: () =>
        isAccepted() ? UPDATE_CART_DETAILS_ERROR_POST_APPLY_VOUCHER_API_SUCCESS : result.message,
      other: APPLY_VOUCHER_ERROR,
    },
    onError: restoreOldCodeIfNeeded,
  });
  return { hasFailed: !isSuccessful, result };
}

export const watchApplyVoucherRequest = watch(
  INITIATE_APPLY_VOUCHER,
  'every',
  function* handleApplyVoucherRequest({ payload: voucher }: StartAction<VoucherToApply>) {
    const { voucherType, refundCode = '' } = voucher;
    const isPromo = voucherType === 'PROMO_VOUCHER';
    const code = isPromo ? (yield* select(getUserPromoVoucherFormData)).selectedCode : refundCode;
    if (!code) {
      yield* put(hideCartDrawer());
      if (isPromo) return;
      const error = { refundCode, status: 'error', message: INCORRECT_REFUND_VOUCHER_CODE } as const;
      yield* put(updateBasketRefundVoucherForm(error));
      return;
    }

    const wasDrawerOpen = yield* select(isPromoCodeDrawerOpen);
    const { hasFailed, result } = yield* applyVoucher(voucher, code);
    yield* showVoucherResult(voucher, code, result);
    if (hasFailed) {
      yield* put(hideCartDrawer());
      return;
    }
    if (result.status === 'success') {
      if (isPromo) yield* put(hideCartDrawer());
      return;
    }
    // If the shopper has closed the drawer with the form, show the error in a toast instead.
    const wasDrawerClosed = wasDrawerOpen && !(yield* select(isPromoCodeDrawerOpen));
    if (wasDrawerClosed) AlertManager.showToast({ message: result.message, type: TOAST_TYPE.ERROR });
  },
);

export const watchRemoveVoucherRequest = watch(
  INITIATE_REMOVE_VOUCHER,
  'every',
  function* handleRemoveVoucherRequest({ payload }: StartAction<VoucherToRemove>) {
    const isPromo = payload.voucherType === 'PROMO_VOUCHER';
    const isRemoved = yield* tryToChangeBasket({
      steps: [() => removeVoucher(payload), ...REFRESH_STEPS],
      apiName: REMOVE_VOUCHER_METHOD_NAME,
      successMessage: isPromo ? PROMO_VOUCHER_REMOVED_SUCCESSFULY : REFUND_VOUCHER_REMOVED_SUCCESSFULY,
      errorMessages: {
        ...DELIVERY_ERROR_MESSAGE,
        [GET_CART_DETAILS_API_METHOD_NAME]: isPromo
          ? UPDATE_CART_DETAILS_ERROR_POST_REMOVE_PROMO_VOUCHER_API_SUCCESS
          : UPDATE_CART_DETAILS_ERROR_POST_REMOVE_REFUND_VOUCHER_API_SUCCESS,
        other: isPromo ? REMOVE_PROMO_VOUCHER_FAILED : REMOVE_REFUND_VOUCHER_FAILED,
      },
    });
    if (isRemoved) yield* put(hideCartDrawer());
  },
);
