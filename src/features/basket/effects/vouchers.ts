/** Applies a promo code or a refund voucher to the basket, or takes one off. */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import {
  CART_PINCODE_DETAILS_API_ERROR_MESSAGE,
  GET_CART_DETAILS_API_METHOD_NAME,
  PINCODE_DETAILS_API_METHOD_NAME,
} from '@/config/appConstants';
import { newGaEventTracker } from '@/services/reports';
import { handleCartPromocodeSectionEventData } from '@/services/reports/cartEventData';
import { askAsShopper } from '@/services/session/shopper';
import { type StartAction, watch } from '@/services/workers';
import { applyVoucherApi, removeVoucherApi, type VoucherApplyResult } from '../api/vouchers';
import { INITIATE_APPLY_VOUCHER, INITIATE_REMOVE_VOUCHER } from '../state/actionTypes';
import { getAppliedCartPromotion } from '../state/cart';
import {
  applyPromoVoucherAPIError,
  getUserPromoVoucherFormData,
  resetApplyPromoVoucherReducerState,
  updateBasketRefundVoucherForm,
  updateUserSelectedPromoVoucher,
} from '../state/forms';
import {
  APPLY_VOUCHER_ERROR,
  APPLY_VOUCHER_METHOD_NAME,
  INCORRECT_REFUND_VOUCHER_CODE,
  PROMO_VOUCHER_REMOVED_SUCCESSFULY,
  REFUND_VOUCHER_REMOVED_SUCCESSFULY,
  REMOVE_PROMO_VOUCHER_FAILED,
  REMOVE_REFUND_VOUCHER_FAILED,
  REMOVE_VOUCHER_METHOD_NAME,
  UPDATE_CART_DETAILS_ERROR_POST_APPLY_VOUCHER_API_SUCCESS,
  UPDATE_CART_DETAILS_ERROR_POST_REMOVE_PROMO_VOUCHER_API_SUCCESS,
  UPDATE_CART_DETAILS_ERROR_POST_REMOVE_REFUND_VOUCHER_API_SUCCESS,
} from '../state/messages';
import { hideCartDrawer } from '../state/page';
import type { VoucherToApply, VoucherToRemove } from '../state/requests';
import { REFRESH } from './refresh';
import { changeBasket, type Step } from './steps';

const DELIVERY_FAILED = { [PINCODE_DETAILS_API_METHOD_NAME]: CART_PINCODE_DETAILS_API_ERROR_MESSAGE };

function reportApply(
  { isNewPromoCodeCall, fromCard, voucherType }: VoucherToApply,
  code: string,
  isApplied: boolean,
) {
  if (isNewPromoCodeCall) {
    const place = fromCard ? 'card' : 'drawer';
    const ofPromo = isApplied ? `Applied from ${place} - Success` : `Failed from ${place} - Failed`;
    const eventAction =
      voucherType === 'PROMO_VOUCHER' ? ofPromo : `Voucher ${isApplied ? 'success' : 'failed'}`;
    void newGaEventTracker(
      { eventCategory: 'Cart', eventAction, eventLabel: code },
      'BestPricePromotionWithLabel',
    );
    return;
  }
  const eventAction = isApplied ? 'promoapplysuccess' : 'promoapplyfail';
  const data = { eventAction, eventLabel: code };
  void handleCartPromocodeSectionEventData({ eventType: 'APPLY_VOUCHER_OR_PROMO_CODE_API_STATUS', data });
}

/** A cart has one promo code at a time. */
function* chosenPromo(): SagaGenerator<{ code: string; replaced: string }> {
  const { selectedCode: code } = yield* select(getUserPromoVoucherFormData);
  const { voucherCode = '' } = (yield* select(getAppliedCartPromotion)) ?? {};
  return { code, replaced: voucherCode === code ? '' : voucherCode };
}

function* showPromo(): SagaGenerator<void> {
  const { voucherCode } = (yield* select(getAppliedCartPromotion)) ?? {};
  yield* put(
    voucherCode
      ? updateUserSelectedPromoVoucher({ selectedCode: voucherCode })
      : resetApplyPromoVoucherReducerState(),
  );
}

function* tellForm(isPromo: boolean, code: string, result: VoucherApplyResult): SagaGenerator<void> {
  const { status, message } = result;
  if (!isPromo) yield* put(updateBasketRefundVoucherForm(result));
  else if (status === 'error') {
    yield* put(applyPromoVoucherAPIError({ selectedCode: code, apiErrorMessage: message }));
  } else yield* showPromo();
}

export const watchApplyVoucherRequest = watch(
  INITIATE_APPLY_VOUCHER,
  'every',
  function* handleApplyVoucherRequest({ payload }: StartAction<VoucherToApply>) {
    const { voucherType, refundCode = '' } = payload;
    const isPromo = voucherType === 'PROMO_VOUCHER';
    const { code, replaced } = isPromo ? yield* chosenPromo() : { code: refundCode, replaced: '' };
    if (!code) {
      yield* put(hideCartDrawer());
      if (!isPromo) {
        const refusal = { refundCode, status: 'error', message: INCORRECT_REFUND_VOUCHER_CODE } as const;
        yield* put(updateBasketRefundVoucherForm(refusal));
      }
      return;
    }
    let result: VoucherApplyResult | undefined;
    const remove: Step = function* () {
      yield* askAsShopper(removeVoucherApi, { voucherCode: replaced });
    };
    const apply: Step = function* () {
      result = yield* askAsShopper(applyVoucherApi, { voucherCode: code, voucherType });
      reportApply(payload, code, result.status === 'success');
    };
    // After a refusal the basket is as before, unless the promo code that was to be replaced has gone.
    const refresh = REFRESH.map(
      (step): Step =>
        function* () {
          if (replaced || result?.status === 'success') yield* step();
        },
    );
    const isDone = yield* changeBasket({
      steps: [...(replaced ? [remove] : []), apply, ...refresh],
      name: APPLY_VOUCHER_METHOD_NAME,
      failed: {
        ...DELIVERY_FAILED,
        [GET_CART_DETAILS_API_METHOD_NAME]: UPDATE_CART_DETAILS_ERROR_POST_APPLY_VOUCHER_API_SUCCESS,
        other: APPLY_VOUCHER_ERROR,
      },
    });
    yield* tellForm(
      isPromo,
      code,
      result ?? { refundCode: code, status: 'error', message: APPLY_VOUCHER_ERROR },
    );
    if (!isDone || (isPromo && result?.status === 'success')) yield* put(hideCartDrawer());
  },
);

export const watchRemoveVoucherRequest = watch(
  INITIATE_REMOVE_VOUCHER,
  'every',
  function* handleRemoveVoucherRequest({ payload }: StartAction<VoucherToRemove>) {
    const { voucherCode, voucherType, isNewPromoCodeCall } = payload;
    const isPromo = voucherType === 'PROMO_VOUCHER';
    const remove: Step = function* () {
      yield* askAsShopper(removeVoucherApi, { voucherCode });
      if (isNewPromoCodeCall) return;
      const data = { eventLabel: voucherCode };
      void handleCartPromocodeSectionEventData({ eventType: 'PROMO_CODE_REMOVED', data });
    };
    const isRemoved = yield* changeBasket({
      steps: [remove, ...REFRESH],
      name: REMOVE_VOUCHER_METHOD_NAME,
      done: isPromo ? PROMO_VOUCHER_REMOVED_SUCCESSFULY : REFUND_VOUCHER_REMOVED_SUCCESSFULY,
      failed: {
        ...DELIVERY_FAILED,
        [GET_CART_DETAILS_API_METHOD_NAME]: isPromo
          ? UPDATE_CART_DETAILS_ERROR_POST_REMOVE_PROMO_VOUCHER_API_SUCCESS
          : UPDATE_CART_DETAILS_ERROR_POST_REMOVE_REFUND_VOUCHER_API_SUCCESS,
        other: isPromo ? REMOVE_PROMO_VOUCHER_FAILED : REMOVE_REFUND_VOUCHER_FAILED,
      },
    });
    if (isRemoved) yield* put(hideCartDrawer());
  },
);
