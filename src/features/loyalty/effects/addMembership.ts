/** Puts the membership into the basket, from any of its buttons, and lets the shop know its new member. */
import { call, delay, put, type SagaGenerator, select, take } from 'typed-redux-saga';
import { ADD_BASKET, ADD_MEMBERSHIP } from '@/config/actionTypes';
import { CHECKOUT_BASKET_PAGE_URL } from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import {
  type AddToBasketAnswer,
  type AddToBasketFailure,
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
import { navigate, shownPage } from '@/services/navigation/navigation';
import { newGaEventTracker } from '@/services/reports';
import { addToCartClick } from '@/services/reports/shopping';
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

type Product = NonNullable<ReturnType<typeof getMembershipInfoData>['products']>[number];

/** Asked for again where the screen's own request has failed or isn't answered yet. */
function* getMembershipProduct(): SagaGenerator<Product> {
  const held = yield* select(getMembershipInfoData);
  if (held.products?.[0]?.code) return held.products[0];
  const info = yield* requestAsShopper(membershipInfoApi, {});
  yield* put(membershipInfoSuccess(info));
  const [product] = info.products ?? [];
  if (!product?.code) throw new Error('No membership is sold');
  return product;
}

type AddToBasketResult = { type: string; payload: AddToBasketAnswer & AddToBasketFailure };

function* addProductToBasket(
  product: Product,
  source: MembershipSource,
  askedFrom: string | undefined,
): SagaGenerator<ApiFailure | undefined> {
  const { code = '', name = '', price, images } = product;
  const { country, lang } = runtimePageProps;
  yield* put(
    addToBasket({
      ...{ country, lang, concept: BUILD_CONCEPT, name, code, qty: 1 },
      ...{ id: code, colorVariantCode: code, productCode: code },
      user: (yield* select(getUserInfo)).uid || 'anonymous',
      from: source === 'membership' ? 'membership' : 'pdpmembership',
      currentPrice: price?.value ?? 0,
      imageUrl: images?.[0]?.url ?? '',
      askedFrom,
    }),
  );
  const isOwn = ({ type, payload }: AddToBasketResult) =>
    (type === ADD_BASKET.FULFILLED || type === ADD_BASKET.REJECTED) && payload.code === code;
  const { type, payload } = (yield* take((action: unknown) =>
    isOwn(action as AddToBasketResult),
  )) as AddToBasketResult;
  if (type === ADD_BASKET.REJECTED) return payload;
  // A refusal may come as a good answer with another code.
  return payload.statusCode === 'success' ? undefined : toApiFailure(new Error(payload.statusCode));
}

function reportMembershipAdded(from: MembershipButton, source: MembershipSource) {
  const eventAction = programmeName ? `${programmeName} added to basket` : 'Membership added to basket';
  if (source === 'CartMembership') {
    const eventLabel = from === 'banner' ? 'Banner' : 'Cart pop up';
    void newGaEventTracker(
      { eventName: 'CartPage', eventCategory: 'Cart', eventLabel, eventAction },
      'SubscriptionItemAddedToBasketWithLable',
    );
  }
  if (source === 'pdpmembership') {
    const event = { eventName: 'productPDP', eventCategory: 'PDP', eventAction };
    void newGaEventTracker(event, 'SubscriptionItemAddedToBasket');
  }
  if (from === 'drawer') {
    const eventCategory = `${programmeName || 'Membership'} pop up`;
    void newGaEventTracker({ eventName: 'LoginPopUp', eventCategory, eventAction }, 'MembershipLoginPopup');
  }
}

function* openBasket(source: MembershipSource, page: string | undefined): SagaGenerator<void> {
  yield* put(addToBasketInitState());
  yield* put(hideMembershipInfoModal());
  if (source === 'CartMembership') yield* put(onBeforeBasketPageLoadAction({ showHideLoader: true }));
  // Whoever has gone to another page meanwhile stays there.
  else if (shownPage() === page) {
    yield* put(basketShowShimmer());
    yield* call(navigate, CHECKOUT_BASKET_PAGE_URL);
  }
}

const showTemporaryMembershipToast = () =>
  withLoadingState(showMembershipToast, hideMembershipToast, () => delay(TOAST_DURATION_MS));

export const watchAddMembership = watch(
  ADD_MEMBERSHIP,
  'every',
  function* putMembershipIntoBasket({ payload: { from } }: StartAction<{ from: MembershipButton }>) {
    // The second of two quick taps comes before the button has become a spinner.
    if ((yield* select(addbasketResponse)).fetching) return;
    const page = shownPage();
    const source = from === 'banner' ? 'CartMembership' : yield* select(getMembershipInfoModalFromSource);
    yield* put(addToBasketInit({ from: source === 'membership' ? 'membership' : 'pdpmembership' }));
    let failure: ApiFailure | undefined;
    try {
      const product = yield* getMembershipProduct();
      if (source === 'membership') reportAddToBasketClick(product);
      failure = yield* addProductToBasket(product, source, page);
    } catch (error) {
      failure = toApiFailure(error);
    }
    if (failure && getServiceError(failure).message === ALREADY_IN_BASKET_ERROR)
      return yield* openBasket(source, page);
    if (failure) {
      yield* put(addToBasketFailure(failure));
      // The drawer's button says it itself, unless the shopper has left it.
      const hasLeft = !(yield* select(addbasketResponse)).init.from;
      const message = hasLeft ? BASKET_ADD_REMOVED_ITEM_TO_BASKET_ERROR : ADD_FAILED_MESSAGE;
      if (from === 'banner' || hasLeft) AlertManager.showToast({ message, type: TOAST_TYPE.ERROR });
      return;
    }
    yield* put(hideMembershipInfoModal());
    reportMembershipAdded(from, source);
    yield* put(addToBasketInitState());
    yield* put(personalisationGetGeoUserSegmentInit());
    yield* put(personalisationGetGeoUserSegment({}));
    if (source !== 'membership') yield* showTemporaryMembershipToast();
  },
);

const ADD_FAILED_MESSAGE = 'Something went wrong. Please try again.';

function reportAddToBasketClick({ name = '', code = '', price, manufacturer = '' }: Product) {
  const value = price?.value ?? 0;
  const item = { item_name: name, item_id: code, price: value, item_variant: 'NA', item_brand: manufacturer };
  void addToCartClick({ ...item, quantity: 1 }, value);
}
