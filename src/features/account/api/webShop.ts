/**
 * Requests of the web shop's account pages. No screen of the app sends them, because it shows those pages in a web
 * view.
 */
import { getApiBaseUrl } from '@/config/apiConfig';
import {
  GIFTCARD_RESEND_API_NAME,
  MAX_ITEM_ORDER_PAGE_COUNT,
  STORE_ORDERS_API_NAME,
} from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { AJAX_HEADERS, getFromWebShop } from '@/features/auth/api/webShop';
import { fetchOrReturnError } from '@/services/apiUtils';
import {
  ApiError,
  type ApiFailure,
  buildUrl,
  JSON_HEADERS,
  type QueryParameters,
  request,
  sendBackendRequest,
  toApiFailure,
} from '@/services/http';
import { stringifyCookie } from '@/services/session/cookies';
import type {
  CancellationOrReturnRequest,
  ExchangeRequest,
  GiftCardResendRequest,
  OrderDetailsRequest,
  OrderListRequest,
  VariantListRequest,
  WebShopRequest,
} from '../state/orders';
import type { ProfileUpdate } from '../state/profile';
import type { StoreOrders, StoreOrdersRequest } from '../state/storeOrders';

interface PageRequestOptions {
  apiName?: string;
  query?: QueryParameters;
  headers?: Readonly<Record<string, string>>;
  json?: object;
  isRepeatable?: boolean;
}

/** Sends a GET request, or a POST request if there is a `json` body. Requests for whole pages pass empty `headers`. */
const sendAccountRequest = <Response>(
  path: readonly string[],
  { cookies }: WebShopRequest,
  { query, headers = { ...JSON_HEADERS, ...AJAX_HEADERS }, ...options }: PageRequestOptions = {},
) =>
  request<Response>(buildUrl(getApiBaseUrl(BUILD_CONCEPT), path, query), {
    ...options,
    method: options.json ? 'POST' : 'GET',
    headers: { ...headers, Cookie: stringifyCookie(cookies) },
    textAllowed: true,
  });

const getLocalisedPath = (...path: string[]) => [runtimePageProps.country, runtimePageProps.lang, ...path];

/**
 * Handles an error of the order pages. The web shop responds to guests with status 401. This isn't a failure, because
 * guests have no orders. Throws all other errors again.
 */
const returnNothingForGuests = (error: unknown) => {
  const isGuest = toApiFailure(error).status === 401;
  if (!isGuest) throw error;
  return undefined;
};

export const ordersPageApi = (request: OrderListRequest) => {
  const { orderRefineCode, isStoreOrder = false, currentPage = 0 } = request;
  // The backend counts pages from 1.
  const page = { currentPage: currentPage + 1, pageSize: MAX_ITEM_ORDER_PAGE_COUNT };
  const query = { orderRefineCode, isStoreOrder, ...page };
  const path = getLocalisedPath('orders', 'orderlist');
  return sendAccountRequest<object>(path, request, { query, headers: {} }).catch(returnNothingForGuests);
};

/** Returns the position, or undefined for "" and -1, which mean that there is none. */
const getValidPosition = (position?: number | string) =>
  position === '' || Number(position) === -1 ? undefined : position;

export const orderDetailsPageApi = (request: OrderDetailsRequest) => {
  const position = getValidPosition(request.position);
  const query = {
    isStoreOrder: request.isStoreOrder ?? false,
    position,
    // Only sent together with `position`.
    comboPosition: position === undefined ? undefined : getValidPosition(request.comboPosition),
  };
  const path = getLocalisedPath('orderDetails', 'order-code', request.orderId);
  return sendAccountRequest<object>(path, request, { query, headers: {} }).catch(returnNothingForGuests);
};

interface OrderChangeResponse {
  returnCancelResponse?: { success?: boolean; exchange?: boolean };
}

/**
 * Throws unless the response confirms the change, because the web shop also responds to rejected changes with status
 * 200.
 */
async function requireSuccess(response: Promise<OrderChangeResponse>, successField: 'success' | 'exchange') {
  const body = await response;
  if (body.returnCancelResponse?.[successField] === true) return body;
  throw new ApiError({ status: 200, ok: false, statusText: '', body });
}

const isReturn = ({ type }: CancellationOrReturnRequest) => type !== 'cancel';

/** Requests the cancellation or the return of some items of an order. */
export const sendCancellationOrReturn = (request: CancellationOrReturnRequest) => {
  const { orderId, cancelReturnJson, accountTransferRequested, accountDetails = {} } = request;
  const { isCNC: isClickAndCollect, addressId: storeAddressId } = request;
  const path = getLocalisedPath('orderDetails', 'order-code', orderId, 'createCancelReturn');
  const query = {
    isReturn: isReturn(request),
    addressId: isClickAndCollect ? storeAddressId : undefined,
  };
  const json = {
    returnCancelDataList: cancelReturnJson,
    accountTransferRequested,
    ...(Object.keys(accountDetails).length > 0 && { accountDetails }),
  };
  return requireSuccess(sendAccountRequest(path, request, { query, json }), 'success');
};

export const fetchCancelOrReturnCharges = (request: CancellationOrReturnRequest) =>
  sendAccountRequest<{ convenienceCharge?: number | string }>(
    getLocalisedPath('orderDetails', 'order', request.orderId, 'calculate-refund'),
    request,
    { json: { returnCancelDataList: request.cancelReturnJson, returned: isReturn(request) } },
  );

export const requestExchange = (request: ExchangeRequest) => {
  const { orderId, orderEntryPk, sku, qty, reason } = request;
  const path = getLocalisedPath('orderDetails', 'order', orderId, 'createExchangeOrder');
  const json = { orderEntryPk, sku, qty, reason };
  return requireSuccess(sendAccountRequest(path, request, { json }), 'exchange');
};

export const getVariantListApi = (request: VariantListRequest) =>
  sendAccountRequest<object>(['orderDetails', 'exchange', request.productCode, 'productList'], request);

export const giftCardResendApi = (request: GiftCardResendRequest) =>
  sendAccountRequest<{ success?: boolean }>(
    getLocalisedPath('orderDetails', 'order', request.orderId, 'resendGiftCard', request.giftCardPK),
    request,
    { apiName: GIFTCARD_RESEND_API_NAME, isRepeatable: false },
  );

/** Escapes all characters that aren't ASCII, because headers can't contain them. */
const toAsciiJson = (value: object) =>
  JSON.stringify(value).replace(
    /[\u007f-\uffff]/g,
    (character) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );

/** Sends the form twice, because the backend expects it as the body and also in a header. */
export const updateProfileApi = ({ formValues, cookies }: ProfileUpdate) =>
  sendBackendRequest<object>({
    method: 'POST',
    version: 'v3',
    path: ['users', 'current', 'updateProfile'],
    query: {},
    headers: { cookie: stringifyCookie(cookies), formValues: toAsciiJson(formValues) },
    json: formValues,
    textAllowed: true,
  });

export const sendNewsletterSubscription = ({ email }: { email: string }) =>
  getFromWebShop<unknown>(['newsletter', 'subscribe'], {
    query: { email },
    textAllowed: true,
    isRepeatable: false,
  });

const NO_RESPONSE = { status: 'unknown', ok: false, statusText: 'No response' } as const;

/** Creates an error that contains the web shop's response, or `NO_RESPONSE` if there was none. */
const createStoreOrdersError = (
  { status, ok, statusText }: Pick<Response, 'status' | 'ok' | 'statusText'> | typeof NO_RESPONSE,
  body = '',
) =>
  new ApiError({
    apiName: STORE_ORDERS_API_NAME,
    status,
    ok,
    statusText,
    body,
  } as ApiFailure);

/** Fetches the orders that were placed in stores with a mobile number. Throws an `ApiError` if the request fails. */
export async function fetchStoreOrders(request: StoreOrdersRequest) {
  const { offlineToOnlineUserId, offlineToOnlineOrderId = '' } = request;
  // The app always knows its own concept, so only the user ID can be missing.
  if (!offlineToOnlineUserId) throw new Error('Concept and offlineToOnlineUserId are required');
  const path = [
    'omnicommerce',
    'mobile-number',
    offlineToOnlineUserId,
    'store-invoice',
    offlineToOnlineOrderId,
  ];
  const response = await fetchOrReturnError(buildUrl(getApiBaseUrl(BUILD_CONCEPT), path), {
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
  });
  // `fetchOrReturnError` returns the error if no response arrives, instead of throwing it.
  if (response instanceof Error) throw createStoreOrdersError(NO_RESPONSE);
  const text = await response.text().catch(() => '');
  // A 404 response only means that there are no such orders, so its text isn't an error message.
  const errorDetails = response.status === 404 ? '' : text;
  if (!response.ok) throw createStoreOrdersError(response, errorDetails);
  try {
    return JSON.parse(text) as StoreOrders | null;
  } catch {
    throw createStoreOrdersError(response);
  }
}

/** Names under which the web shop uses this code. */
export {
  fetchCancelOrReturnCharges as cancelReturnChargesApi,
  fetchStoreOrders as offlineToOnlineOrderDetailsApi,
  sendCancellationOrReturn as cancelReturnOrderApi,
  sendNewsletterSubscription as subscribeMail,
};
