/** What the web shop's account pages ask for. A phone shows those pages themselves, so none of its screens does. */
import { getApiBaseUrl } from '@/config/apiConfig';
import {
  GIFTCARD_RESEND_API_NAME,
  MAX_ITEM_ORDER_PAGE_COUNT,
  OFFLINE_TO_ONLINE_API_METHOD_NAME,
} from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { requestFromWebShop, FROM_SCRIPT } from '@/features/auth/api/webShop';
import { fetcher } from '@/services/apiUtils';
import {
  ApiError,
  type ApiFailure,
  buildUrl,
  commerceRequest,
  JSON_HEADERS,
  type Query,
  request,
  toApiFailure,
} from '@/services/http';
import { stringifyCookie } from '@/services/session/cookies';
import type {
  CancelReturnRequest,
  ExchangeRequest,
  GiftCardResendRequest,
  OrderDetailsRequest,
  OrderListRequest,
  VariantListRequest,
  WebRequest,
} from '../state/orders';
import type { ProfileUpdate } from '../state/profile';
import type { StoreOrders, StoreOrdersRequest } from '../state/storeOrders';

interface PageRequestOptions {
  apiName?: string;
  query?: Query;
  headers?: Readonly<Record<string, string>>;
  json?: object;
  isRepeatable?: boolean;
}

const requestAccountPage = <Answer>(
  path: readonly string[],
  { cookies }: WebRequest,
  { query, headers = { ...JSON_HEADERS, ...FROM_SCRIPT }, ...call }: PageRequestOptions = {},
) =>
  request<Answer>(buildUrl(getApiBaseUrl(BUILD_CONCEPT), path, query), {
    ...call,
    method: call.json ? 'POST' : 'GET',
    headers: { ...headers, Cookie: stringifyCookie(cookies) },
    textAllowed: true,
  });

const getShopPath = (...path: string[]) => [runtimePageProps.country, runtimePageProps.lang, ...path];

/** Whoever isn't signed in there has no orders. */
const ignoreNotSignedIn = (error: unknown) => {
  if (toApiFailure(error).status !== 401) throw error;
  return undefined;
};

export const ordersPageApi = (asked: OrderListRequest) => {
  const { orderRefineCode, isStoreOrder = false, currentPage = 0 } = asked;
  const page = { currentPage: currentPage + 1, pageSize: MAX_ITEM_ORDER_PAGE_COUNT };
  const query = { orderRefineCode, isStoreOrder, ...page };
  return requestAccountPage<object>(getShopPath('orders', 'orderlist'), asked, { query, headers: {} }).catch(ignoreNotSignedIn);
};

const omitPlaceholder = (value?: number | string) => (value === '' || Number(value) === -1 ? undefined : value);

export const orderDetailsPageApi = (asked: OrderDetailsRequest) => {
  const position = omitPlaceholder(asked.position);
  const query = {
    isStoreOrder: asked.isStoreOrder ?? false,
    position,
    comboPosition: position === undefined ? undefined : omitPlaceholder(asked.comboPosition),
  };
  const path = getShopPath('orderDetails', 'order-code', asked.orderId);
  return requestAccountPage<object>(path, asked, { query, headers: {} }).catch(ignoreNotSignedIn);
};

interface OrderChangeResponse {
  returnCancelResponse?: { success?: boolean; exchange?: boolean };
}

/** A refused change comes as a good answer. */
async function requireSuccess(answer: Promise<OrderChangeResponse>, sign: 'success' | 'exchange') {
  const body = await answer;
  if (body.returnCancelResponse?.[sign] === true) return body;
  throw new ApiError({ status: 200, ok: false, statusText: '', body });
}

const isReturn = ({ type }: CancelReturnRequest) => type !== 'cancel';

export const cancelReturnOrderApi = (asked: CancelReturnRequest) => {
  const { orderId, cancelReturnJson, accountTransferRequested, accountDetails = {} } = asked;
  const path = getShopPath('orderDetails', 'order-code', orderId, 'createCancelReturn');
  const query = { isReturn: isReturn(asked), addressId: asked.isCNC ? asked.addressId : undefined };
  const json = {
    returnCancelDataList: cancelReturnJson,
    accountTransferRequested,
    ...(Object.keys(accountDetails).length > 0 && { accountDetails }),
  };
  return requireSuccess(requestAccountPage(path, asked, { query, json }), 'success');
};

export const cancelReturnChargesApi = (asked: CancelReturnRequest) =>
  requestAccountPage<{ convenienceCharge?: number | string }>(
    getShopPath('orderDetails', 'order', asked.orderId, 'calculate-refund'),
    asked,
    { json: { returnCancelDataList: asked.cancelReturnJson, returned: isReturn(asked) } },
  );

export const createExchangeApi = (asked: ExchangeRequest) => {
  const { orderId, orderEntryPk, sku, qty, reason } = asked;
  const path = getShopPath('orderDetails', 'order', orderId, 'createExchangeOrder');
  return requireSuccess(requestAccountPage(path, asked, { json: { orderEntryPk, sku, qty, reason } }), 'exchange');
};

export const getVariantListApi = (asked: VariantListRequest) =>
  requestAccountPage<object>(['orderDetails', 'exchange', asked.productCode, 'productList'], asked);

export const giftCardResendApi = (asked: GiftCardResendRequest) =>
  requestAccountPage<{ success?: boolean }>(
    getShopPath('orderDetails', 'order', asked.orderId, 'resendGiftCard', asked.giftCardPK),
    asked,
    { apiName: GIFTCARD_RESEND_API_NAME, isRepeatable: false },
  );

/** Headers hold Latin letters only. */
const toAsciiJson = (value: object) =>
  JSON.stringify(value).replace(
    /[\u007f-\uffff]/g,
    (sign) => `\\u${sign.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );

export const updateProfileApi = ({ formValues, cookies }: ProfileUpdate) =>
  commerceRequest<object>({
    method: 'POST',
    version: 'v3',
    path: ['users', 'current', 'updateProfile'],
    query: {},
    headers: { cookie: stringifyCookie(cookies), formValues: toAsciiJson(formValues) },
    json: formValues,
    textAllowed: true,
  });

export const subscribeMail = ({ email }: { email: string }) =>
  requestFromWebShop<unknown>(['newsletter', 'subscribe'], {
    query: { email },
    textAllowed: true,
    isRepeatable: false,
  });

const NO_RESPONSE = { status: 'unknown', ok: false, statusText: 'No response' } as const;

export async function offlineToOnlineOrderDetailsApi(asked: StoreOrdersRequest) {
  const { offlineToOnlineUserId, offlineToOnlineOrderId = '' } = asked;
  if (!offlineToOnlineUserId) throw new Error('Concept and offlineToOnlineUserId are required');
  const path = [
    'omnicommerce',
    'mobile-number',
    offlineToOnlineUserId,
    'store-invoice',
    offlineToOnlineOrderId,
  ];
  const answer = await fetcher(buildUrl(getApiBaseUrl(BUILD_CONCEPT), path), {
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
  });
  const { status, ok, statusText } = answer instanceof Error ? NO_RESPONSE : answer;
  const text = answer instanceof Error ? '' : await answer.text().catch(() => '');
  try {
    if (ok) return JSON.parse(text) as StoreOrders | null;
  } catch {}
  const body = ok || status === 404 ? '' : text;
  // A good answer that can't be read is a failure, too.
  const failure = { apiName: OFFLINE_TO_ONLINE_API_METHOD_NAME, status, ok, statusText, body };
  throw new ApiError(failure as ApiFailure);
}
