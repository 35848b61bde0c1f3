/** Adds the membership to the basket after a tap on one of its buttons. The shopper then gets the members' prices. */
import { call, delay, put, type SagaGenerator, select, take } from 'typed-redux-saga';
import { ADD_BASKET, ADD_MEMBERSHIP } from '@/config/actionTypes';
import { CHECKOUT_BASKET_PAGE_URL } from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import {
  type AddToBasketFailure,
  type AddToBasketResponse,
  addToBasket,
  addToBasketFailure,
  getAddToBasketState,
  resetAddToBasketState,
  setTappedAddButton,
} from '@/features/basket/state/addToBasket';
import { ADD_TO_BASKET_FAILED_MESSAGE } from '@/features/basket/state/messages';
import { basketShowShimmer, hideMembershipToast, showMembershipToast } from '@/features/basket/state/page';
import { loadBasketPage, WITH_LOADING_OVERLAY } from '@/features/basket/state/requests';
import { userSegmentsInit, userSegmentsRequest } from '@/features/location/state/userSegments';
import { AlertManager, TOAST_TYPE } from '@/services/alerts/alertManager';
import { type ApiFailure, getBackendError, toApiFailure } from '@/services/http';
import { getCurrentPageKey, navigate } from '@/services/navigation/navigation';
import { reportAnalyticsEvent } from '@/services/reports';
import { reportAddToCart } from '@/services/reports/shoppingEvents';
import { requestAsShopper } from '@/services/session/shopper';
import { getUserInfo } from '@/services/session/user';
import { withLoadingState } from '@/services/withCleanup';
import { type StartAction, watch } from '@/services/workers';
import type { RootState } from '@/shell/store/reducers';
import { fetchMembershipInfo } from '../api/membership';
import {
  getMembershipInfoData,
  type MembershipButtonLocation,
  membershipInfoSuccess,
} from '../state/membership';
import {
  getMembershipInfoModalSource,
  hideMembershipInfoModal,
  type MembershipSource,
} from '../state/membershipDrawer';
import { programmeName } from '../state/programmeNames';

const TOAST_DURATION_MS = 3000;
const ALREADY_IN_BASKET_ERROR = 'subscription.pdp.threshold.breach';
const SOMETHING_WENT_WRONG_MESSAGE = 'Something went wrong. Please try again.';

type MembershipProduct = NonNullable<ReturnType<typeof getMembershipInfoData>['products']>[number];

/** Returns the membership as a product. Requests it if the screen's own request has failed or is still running. */
function* getOrLoadMembershipProduct(): SagaGenerator<MembershipProduct> {
  const { products: loadedProducts } = yield* select(getMembershipInfoData);
  if (loadedProducts?.[0]?.code) return loadedProducts[0];
  const info = yield* requestAsShopper(fetchMembershipInfo, {});
  yield* put(membershipInfoSuccess(info));
  const [product] = info.products ?? [];
  if (!product?.code) throw new Error('No membership is sold');
  return product;
}

/** With this source, the shopper stays on the page after the add, and the prices in the cart are refreshed. */
const STAY_AND_REFRESH_PRICES = 'pdpmembership';

/** Returns the source for the add request, which has no value of its own for a tap in the basket. */
const getRequestSource = (source: MembershipSource) =>
  source === 'CartMembership' ? STAY_AND_REFRESH_PRICES : source;

type AddToBasketResult = { type: string; payload: AddToBasketResponse & AddToBasketFailure };

/** Waits until the request to add the product has ended. Returns its error, or undefined if the product was added. */
function* waitForAddFailure(code: string): SagaGenerator<ApiFailure | undefined> {
  const isResult = (action: unknown) => {
    const { type, payload } = action as AddToBasketResult;
    return (type === ADD_BASKET.FULFILLED || type === ADD_BASKET.REJECTED) && payload.code === code;
  };
  const { type, payload } = (yield* take(isResult)) as AddToBasketResult;
  if (type === ADD_BASKET.REJECTED) return payload;
  // The backend can reject a product with HTTP status 200 and another status code in the response.
  return payload.statusCode === 'success' ? undefined : toApiFailure(new Error(payload.statusCode));
}

/**
 * Adds the membership to the basket and waits for the result. Returns the error, or undefined if it was added.
 * `pageAtTap` identifies the page where the shopper tapped the button.
 */
function* addToBasketAndGetFailure(
  product: MembershipProduct,
  source: MembershipSource,
  pageAtTap: string | undefined,
): SagaGenerator<ApiFailure | undefined> {
  const { code = '', name = '', price, images } = product;
  const { country, lang } = runtimePageProps;
  yield* put(
    addToBasket({
      country,
      lang,
      concept: BUILD_CONCEPT,
      name,
      code,
      qty: 1,
      id: code,
      colorVariantCode: code,
      productCode: code,
      user: (yield* select(getUserInfo)).uid || 'anonymous',
      from: getRequestSource(source),
      currentPrice: price?.value ?? 0,
      imageUrl: images?.[0]?.url ?? '',
      sourcePage: pageAtTap,
    }),
  );
  return yield* waitForAddFailure(code);
}

function reportAddToBasketClick({ name = '', code = '', price, manufacturer = '' }: MembershipProduct) {
  const value = price?.value ?? 0;
  const item = { item_name: name, item_id: code, price: value, item_variant: 'NA', item_brand: manufacturer };
  void reportAddToCart({ ...item, quantity: 1 }, value);
}

function reportMembershipAdded(buttonLocation: MembershipButtonLocation, page: MembershipSource) {
  const eventAction = programmeName ? `${programmeName} added to basket` : 'Membership added to basket';
  if (page === 'CartMembership') {
    const eventLabel = buttonLocation === 'banner' ? 'Banner' : 'Cart pop up';
    void reportAnalyticsEvent(
      { eventName: 'CartPage', eventCategory: 'Cart', eventLabel, eventAction },
      'SubscriptionItemAddedToBasketWithLable',
    );
  }
  if (page === 'pdpmembership') {
    const event = { eventName: 'productPDP', eventCategory: 'PDP', eventAction };
    void reportAnalyticsEvent(event, 'SubscriptionItemAddedToBasket');
  }
  // A tap in the drawer is also reported as an event of the drawer, in addition to that of the page below it.
  if (buttonLocation === 'drawer') {
    const eventCategory = `${programmeName || 'Membership'} pop up`;
    void reportAnalyticsEvent(
      { eventName: 'LoginPopUp', eventCategory, eventAction },
      'MembershipLoginPopup',
    );
  }
}

/**
 * Shows the shopper the basket, because it already contains the membership. `pageAtTap` identifies the page where they
 * tapped the button.
 */
function* showMembershipInBasket(
  source: MembershipSource,
  pageAtTap: string | undefined,
): SagaGenerator<void> {
  yield* put(resetAddToBasketState());
  yield* put(hideMembershipInfoModal());
  const wasTappedInBasket = source === 'CartMembership';
  if (wasTappedInBasket) {
    yield* put(loadBasketPage(WITH_LOADING_OVERLAY));
    return;
  }
  const hasLeftPage = getCurrentPageKey() !== pageAtTap;
  if (hasLeftPage) return;
  yield* put(basketShowShimmer());
  yield* call(navigate, CHECKOUT_BASKET_PAGE_URL);
}

/** `init` is empty if the shopper has closed the drawer or screen since the tap, because closing resets this state. */
const hasClosedPageSinceTap = (state: RootState) => !getAddToBasketState(state).init.from;

/** Shows the error in a toast, unless the drawer or screen with the tapped button is still open and shows it. */
function* showAddFailure(failure: ApiFailure, buttonLocation: MembershipButtonLocation): SagaGenerator<void> {
  yield* put(addToBasketFailure(failure));
  const hasClosedPage = yield* select(hasClosedPageSinceTap);
  // On another page, the message must say what has failed.
  const message = hasClosedPage ? ADD_TO_BASKET_FAILED_MESSAGE : SOMETHING_WENT_WRONG_MESSAGE;
  if (buttonLocation === 'banner' || hasClosedPage)
    AlertManager.showToast({ message, type: TOAST_TYPE.ERROR });
}

const showTemporaryMembershipToast = () =>
  withLoadingState(showMembershipToast, hideMembershipToast, () => delay(TOAST_DURATION_MS));

export const watchAddMembership = watch(
  ADD_MEMBERSHIP,
  'every',
  function* addMembershipToBasket({
    payload: { buttonLocation },
  }: StartAction<{ buttonLocation: MembershipButtonLocation }>) {
    // Ignore the second of two quick taps, which arrives before the spinner has replaced the button.
    const { fetching: isBeingAdded } = yield* select(getAddToBasketState);
    if (isBeingAdded) return;

    const pageAtTap = getCurrentPageKey();
    const source =
      buttonLocation === 'banner' ? 'CartMembership' : yield* select(getMembershipInfoModalSource);
    yield* put(setTappedAddButton({ from: getRequestSource(source) }));
    let failure: ApiFailure | undefined;
    try {
      const product = yield* getOrLoadMembershipProduct();
      if (source === 'membership') reportAddToBasketClick(product);
      failure = yield* addToBasketAndGetFailure(product, source, pageAtTap);
    } catch (error) {
      failure = toApiFailure(error);
    }

    if (failure) {
      const isInBasketAlready = getBackendError(failure).message === ALREADY_IN_BASKET_ERROR;
      if (isInBasketAlready) yield* showMembershipInBasket(source, pageAtTap);
      else yield* showAddFailure(failure, buttonLocation);
      return;
    }
    yield* put(hideMembershipInfoModal());
    reportMembershipAdded(buttonLocation, source);
    yield* put(resetAddToBasketState());
    // Load the shopper's segments again, because they decide whether the shopper gets the prices for members.
    yield* put(userSegmentsInit());
    yield* put(userSegmentsRequest({}));
    if (source !== 'membership') yield* showTemporaryMembershipToast();
  },
);
