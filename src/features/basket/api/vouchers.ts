/** Promo codes and refund vouchers of a cart. */
import { GUEST_USER } from '@/config/appConstants';
import { ApiError, commerceRequest, getAppId, getServiceError, toApiFailure } from '@/services/http';
import { toList } from '@/services/records';
import type { Shopper } from '@/services/session/shopper';
import { isTokenRejected } from '@/services/session/shopper';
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

/** A refusal is an answer: another try would end alike. */
export interface VoucherApplyResult {
  /** The code, where it was refused. */
  refundCode: string;
  status: 'success' | 'error';
  message: string;
}

const getVouchersPath = ({ status }: Shopper) => [
  'users',
  status.userType === GUEST_USER ? 'anonymous' : status.userEmail,
  'carts',
  status._kvnub,
  'vouchers',
];

export async function applyVoucherApi(
  { voucherCode, voucherType }: Voucher,
  shopper: Shopper,
): Promise<VoucherApplyResult> {
  const refused = (code: string): VoucherApplyResult => ({
    refundCode: voucherCode,
    status: 'error',
    message: getVoucherErrorMessage(code, voucherType),
  });
  try {
    const answer = await commerceRequest<{ appliedVoucherCodes?: unknown[]; message?: string }>({
      apiName: APPLY_VOUCHER_METHOD_NAME,
      method: 'POST',
      path: getVouchersPath(shopper),
      form: { voucherId: voucherCode, appId: getAppId() },
      token: shopper.token,
    });
    if (toList(answer.appliedVoucherCodes).length > 0) {
      return { refundCode: '', status: 'success', message: APPLY_VOUCHER_SUCCESS };
    }
    if (answer.message) return refused(answer.message);
    const apiName = APPLY_VOUCHER_METHOD_NAME;
    throw new ApiError({ apiName, status: 200, ok: false, statusText: '', body: answer });
  } catch (error) {
    // An expired session is no bad voucher, and neither is a service that can't say what is wrong.
    const { message } = getServiceError(toApiFailure(error));
    if (isTokenRejected(error) || !message) throw error;
    return refused(message);
  }
}

export const removeVoucherApi = ({ voucherCode }: Pick<Voucher, 'voucherCode'>, shopper: Shopper) =>
  commerceRequest<unknown>({
    apiName: REMOVE_VOUCHER_METHOD_NAME,
    method: 'DELETE',
    path: [...getVouchersPath(shopper), voucherCode],
    query: { voucherId: voucherCode },
    form: { voucherCode },
    token: shopper.token,
    textAllowed: true,
  });
