/** Applies promo codes and refund vouchers to the cart, and removes them. */
import { GUEST_USER } from '@/config/appConstants';
import { ApiError, getAppPlatform, getBackendError, sendBackendRequest, toApiFailure } from '@/services/http';
import { toList } from '@/services/records';
import type { Shopper } from '@/services/session/shopper';
import { isTokenErrorOr401 } from '@/services/session/shopper';
import {
  APPLY_VOUCHER_METHOD_NAME,
  APPLY_VOUCHER_SUCCESS,
  getVoucherErrorMessage,
  REMOVE_VOUCHER_METHOD_NAME,
  type VoucherType,
} from '../state/messages';

interface Voucher {
  voucherCode: string;
  voucherType: VoucherType;
}

/** Result of applying a voucher. A rejected code isn't thrown as an error, because a retry wouldn't help. */
export interface VoucherApplyResult {
  /** The code if it was rejected, otherwise empty. */
  refundCode: string;
  status: 'success' | 'error';
  message: string;
}

const getVouchersPath = ({ status }: Shopper) => {
  const { _kvnub: cartId } = status;
  const user = status.userType === GUEST_USER ? 'anonymous' : status.userEmail;
  return ['users', user, 'carts', cartId, 'vouchers'];
};

export async function applyVoucherApi(
  { voucherCode, voucherType }: Voucher,
  shopper: Shopper,
): Promise<VoucherApplyResult> {
  const createRejection = (reason: string): VoucherApplyResult => ({
    refundCode: voucherCode,
    status: 'error',
    message: getVoucherErrorMessage(reason, voucherType),
  });
  try {
    const response = await sendBackendRequest<{ appliedVoucherCodes?: unknown[]; message?: string }>({
      apiName: APPLY_VOUCHER_METHOD_NAME,
      method: 'POST',
      path: getVouchersPath(shopper),
      form: { voucherId: voucherCode, appId: getAppPlatform() },
      token: shopper.token,
    });
    if (toList(response.appliedVoucherCodes).length > 0) {
      return { refundCode: '', status: 'success', message: APPLY_VOUCHER_SUCCESS };
    }
    if (response.message) return createRejection(response.message);
    // The body may still contain an error with a reason, which the catch block below converts.
    const apiName = APPLY_VOUCHER_METHOD_NAME;
    throw new ApiError({ apiName, status: 200, ok: false, statusText: '', body: response });
  } catch (error) {
    const { message: reason } = getBackendError(toApiFailure(error));
    // An expired session or an error without a reason doesn't mean that the code is invalid.
    if (isTokenErrorOr401(error) || !reason) throw error;
    return createRejection(reason);
  }
}

export const removeVoucherApi = ({ voucherCode }: Pick<Voucher, 'voucherCode'>, shopper: Shopper) =>
  sendBackendRequest<unknown>({
    apiName: REMOVE_VOUCHER_METHOD_NAME,
    method: 'DELETE',
    // The backend expects the code in the path, the query and the form.
    path: [...getVouchersPath(shopper), voucherCode],
    query: { voucherId: voucherCode },
    form: { voucherCode },
    token: shopper.token,
    textAllowed: true,
  });
