/** Adds the membership to the basket from any of its buttons, and then gives the shopper the prices for members. */
import { call, delay, put, type SagaGenerator, select, take } from 'typed-redux-saga';
import { ADD_BASKET, ADD_MEMBERSHIP } from '@/config/actionTypes';
import { CHECKOUT_BASKET_PAGE_URL } from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import {
  type AddToBasketFailure,
  type AddToBasketResponse,
  addbasketResponse,
  addToBasket,
  addToBasketFailure,
  addToBasketInit,
  addToBasketInitState,
} from '@/features/basket/state/addToBasket';
import { BASKET_ADD_REMOVED_ITEM_TO_BASKET_ERROR } from '@/features/basket/state/messages';
import { basketShowShimmer, hideMembershipToast, showMembershipToast } from '@/features/basket/state/page';
import { onBeforeBasketPageLoadAction } from '@/features/basket/state/requests';
import {
  personalisationGetGeoUserSegment,
  personalisationGetGeoUserSegmentInit,
} from '@/features/location/state/userSegments';
import { AlertManager, TOAST_TYPE } from '@/services/alerts/alertManager';
import { type ApiFailure, getServiceError, toApiFailure } from '@/services/http';
import { getCurrentPageKey, navigate } from '@/services/navigation/navigation';
import { newGaEventTracker } from '@/services/reports';
import { addToCartClick } from '@/services/reports/shoppingEvents';
import { requestAsShopper } from '@/services/session/shopper';
import { getUserInfo } from '@/services/session/user';
import { withLoadingState } from '@/services/withCleanup';
import { type StartAction, watch } from '@/services/workers';
import { membershipInfoApi } from '../api/membership';
import { getMembershipInfoData, type MembershipButton, membershipInfoSuccess } from '../state/membership';
import {
  getMembershipInfoModalFromSource,
  hideMembershipInfoModal,
  type MembershipSource,
} from '../state/membershipDrawer';
import { programmeName } from '../state/programmeNames';

const TOAST_DURATION_MS = 3000;
const ALREADY_IN_BASKET_ERROR = 'subscription.pdp.threshold.breach';
const ADD_FAILED_MESSAGE = 'Something went wrong. Please try again.';

type Product = NonNullable<ReturnType<typeof getMembershipInfoData>['products']>[number];

/** Returns the membership as a product. Requests it if the screen's own request has failed or is still running. */
function* loadMembershipProduct(): SagaGenerator<Product> {
  const { products: loadedProducts } = yield* select(getMembershipInfoData);
  if (loadedProducts?.[0]?.code) return loadedProducts[0];
  const info = yield* requestAsShopper(membershipInfoApi, {});
  yield* put(membershipInfoSuccess(info));
  const [product] = info.products ?? [];
  if (!product?.code) throw new Error('No membership is sold');
  return product;
}

type AddToBasketResult = { type: string; payload: AddToBasketResponse & AddToBasketFailure };

/** Waits until the request to add the product has ended. Returns its error, or undefined if the product was added. */
function* waitForAddResult(code: string): SagaGenerator<ApiFailure | undefined> {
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
 * Adds the membership to the basket and waits for the result. Returns the error, or undefined if it was added. `page`
 * is the key of the page where the shopper tapped the button.
 */
function* addProductToBasket(
  product: Product,
  source: MembershipSource,
  page: string | undefined,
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
      from: source === 'membership' ? 'membership' : 'pdpmembership',
      currentPrice: price?.value ?? 0,
      imageUrl: images?.[0]?.url ?? '',
      sourcePage: page,
    }),
  );
  return yield* waitForAddResult(code);
}

function reportAddToBasketClick({ name = '', code = '', price, manufacturer = '' }: Product) {
  const value = price?.value ?? 0;
  const item = { item_name: name, item_id: code, price: value, item_variant: 'NA', item_brand: manufacturer };
  void addToCartClick({ ...item, quantity: 1 }, value);
}

function reportMembershipAdded(button: MembershipButton, source: MembershipSource) {
  const eventAction = programmeName ? `${programmeName} added to basket` : 'Membership added to basket';
  if (source === 'CartMembership') {
    const eventLabel = button === 'banner' ? 'Banner' : 'Cart pop up';
    void newGaEventTracker(
      { eventName: 'CartPage', eventCategory: 'Cart', eventLabel, eventAction },
      'SubscriptionItemAddedToBasketWithLable',
    );
  }
  if (source === 'pdpmembership') {
    const event = { eventName: 'productPDP', eventCategory: 'PDP', eventAction };
    void newGaEventTracker(event, 'SubscriptionItemAddedToBasket');
  }
  if (button === 'drawer') {
    const eventCategory = `${programmeName || 'Membership'} pop up`;
    void newGaEventTracker({ eventName: 'LoginPopUp', eventCategory, eventAction }, 'MembershipLoginPopup');
  }
}

/**
 * Shows the basket if it already contained the membership. `page` is the key of the page where the shopper tapped the
 * button.
 */
function* openBasket(source: MembershipSource, page: string | undefined): SagaGenerator<void> {
  yield* put(addToBasketInitState());
  yield* put(hideMembershipInfoModal());
  if (source === 'CartMembership') {
    yield* put(onBeforeBasketPageLoadAction({ showHideLoader: true }));
    return;
  }
  // If the shopper has left that page, don't take them to the basket.
  if (getCurrentPageKey() !== page) return;
  yield* put(basketShowShimmer());
  yield* call(navigate, CHECKOUT_BASKET_PAGE_URL);
}

/** Shows the error in a toast, unless the drawer or screen with the tapped button shows it. */
function* showFailure(failure: ApiFailure, button: MembershipButton): SagaGenerator<void> {
  yield* put(addToBasketFailure(failure));
  // `init` is empty if the shopper has closed the drawer or screen, because closing resets the state of the add.
  const hasLeft = !(yield* select(addbasketResponse)).init.from;
  const message = hasLeft ? BASKET_ADD_REMOVED_ITEM_TO_BASKET_ERROR : ADD_FAILED_MESSAGE;
  if (button === 'banner' || hasLeft) AlertManager.showToast({ message, type: TOAST_TYPE.ERROR });
}

const showTemporaryMembershipToast = () =>
  withLoadingState(showMembershipToast, hideMembershipToast, () => delay(TOAST_DURATION_MS));

export const watchAddMembership = watch(
  ADD_MEMBERSHIP,
  'every',
  function* putMembershipIntoBasket({ payload: { from: button } }: StartAction<{ from: MembershipButton }>) {
    // Ignore the second of two quick taps, which comes before a spinner has replaced the button.
    const { fetching: isBeingAdded } = yield* select(addbasketResponse);
    if (isBeingAdded) return;

    const page = getCurrentPageKey();
    const source = button === 'banner' ? 'CartMembership' : yield* select(getMembershipInfoModalFromSource);
    yield* put(addToBasketInit({ from: source === 'membership' ? 'membership' : 'pdpmembership' }));
    let failure: ApiFailure | undefined;
    try {
      const product = yield* loadMembershipProduct();
      if (source === 'membership') reportAddToBasketClick(product);
      failure = yield* addProductToBasket(product, source, page);
    } catch (error) {
      failure = toApiFailure(error);
    }

    if (failure) {
      const isInBasketAlready = getServiceError(failure).message === ALREADY_IN_BASKET_ERROR;
      if (isInBasketAlready) yield* openBasket(source, page);
      else yield* showFailure(failure, button);
      return;
    }
    yield* put(hideMembershipInfoModal());
    reportMembershipAdded(button, source);
    yield* put(addToBasketInitState());
    // Load the shopper's segments again, because they decide whether the shopper gets the prices for members.
    yield* put(personalisationGetGeoUserSegmentInit());
    yield* put(personalisationGetGeoUserSegment({}));
    if (source !== 'membership') yield* showTemporaryMembershipToast();
  },
);
