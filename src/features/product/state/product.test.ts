import {
  homeBestSellersResponse,
  unbxdRecommendationsHomeSuccess,
  unbxdRecommendationsInit,
  unbxdRecommendationsSuccess,
  youMayAlsoLikeResponse,
} from '@/features/catalogue/state/recommendations';
import { toApiFailure } from '@/services/http';
import { stateAfter, type Transition } from '../../../../jest/state';
import {
  completeCollectionInit,
  completeCollectionResponse,
  completeCollectionUnbxdSuccess,
  setCompleteCollectionPreviousPid,
} from './completeLook';
import { closeDetailDialog, closeReviewDialog, openOverviewDialog, productOverview } from './productDialogs';
import {
  openSizeDialog,
  productFormResponse,
  productNotifyMeOpen,
  productSelectColor,
  productSelectQty,
  productSelectSize,
} from './productForm';
import {
  getScrollTo,
  productPageInit,
  productPageMoreSuccess,
  productPageResponse,
  productPageScrollTo,
  productPageSuccess,
} from './productPage';
import { getVariantDetail, variantRequestFailure, variantRequestSuccess } from './quickAdd';
import { getReviewData, reviewRequestInit, reviewRequestSuccess } from './reviews';
import { brandSizeInfoResponse, getBrandSizeInfoInit, getBrandSizeInfoSuccess } from './sizes';

const noConnection = toApiFailure(new Error());
const emptyForm = stateAfter().productFormReducer;
const closed = stateAfter().productOverviewReducer;
const size = (stockLevel: number) => ({ code: '7-M', stock: { stockLevel } });
const ofProduct = (objectID: string) => variantRequestSuccess({ objectID, variantOptions: [] });
const widget = (widgetTitle: string, product: object) => ({
  response: { widgets: [{ widgetTitle, widgetId: 'w', recommendations: [product] }] },
});
const liked = unbxdRecommendationsSuccess(widget('You may also like', { productCode: '8', bestPrice: 0 }));
const bestSellers = unbxdRecommendationsHomeSuccess(widget('Best sellers', { productCode: '9' }));

test.each<Transition>([
  [
    'another colour clears the size and closes what the old choice had opened',
    [
      productSelectSize(size(5)),
      openSizeDialog(),
      productNotifyMeOpen(),
      productSelectColor({ color: 'Red' }),
    ],
    productFormResponse,
    { ...emptyForm, color: { color: 'Red' } },
  ],
  [
    'a size closes nothing and keeps a quantity that is in stock',
    [openSizeDialog(), productSelectQty({ qty: 3 }), productSelectSize(size(3))],
    productFormResponse,
    { ...emptyForm, size: size(3), qty: 3, openSizeDialog: true },
  ],
  [
    'a size with less in stock starts at one',
    [productSelectQty({ qty: 3 }), productSelectSize(size(2))],
    (state) => state.productFormReducer.qty,
    1,
  ],
  [
    'a second answer adds to the product',
    [
      productPageSuccess({
        price: { value: 900, currencyIso: 'INR' },
        variants: [{ code: '7-R', color: 'Red' }, { code: '7-B' }],
        keyBenefits: ['Soft'],
      }),
      productPageMoreSuccess({
        price: { value: 800 },
        variants: [{ isSelected: true }],
        keyBenefits: ['Light', 'Warm'],
      }),
    ],
    (state) => productPageResponse(state).data,
    {
      price: { value: 800, currencyIso: 'INR' },
      variants: [{ code: '7-R', color: 'Red', isSelected: true }, { code: '7-B' }],
      keyBenefits: ['Light', 'Warm'],
    },
  ],
  [
    'a new product has no place to scroll to',
    [productPageScrollTo({ scrollTo: 'reviews' }), productPageInit()],
    getScrollTo,
    {},
  ],
  [
    'the sizes stay known while the next product loads',
    [getBrandSizeInfoSuccess({ sizeInfoMapDetails: [{ key: 'M', value: '40' }] }), getBrandSizeInfoInit()],
    brandSizeInfoResponse,
    [{ key: 'M', value: '40' }],
  ],
  [
    'rails know the sizes of several products',
    [ofProduct('7'), ofProduct('8')],
    (state) => Object.keys(getVariantDetail(state).data),
    ['7', '8'],
  ],
  [
    'one failure forgets the sizes of all products',
    [ofProduct('7'), ofProduct('8'), variantRequestFailure(noConnection)],
    (state) => getVariantDetail(state).data,
    {},
  ],
  [
    'the look goes with a new request, but not for which product it was asked',
    [
      completeCollectionUnbxdSuccess({ response: { products: [{ productCode: '8' }] } }),
      setCompleteCollectionPreviousPid({ previousPid: '7' }),
      completeCollectionInit(),
    ],
    completeCollectionResponse,
    { data: {}, unbxd: {}, previousPid: '7', fetching: true, fetched: false, error: false },
  ],
  [
    'recommendations of one page leave those of another, and a best price may be 0',
    [bestSellers, liked],
    (state) => [homeBestSellersResponse(state), youMayAlsoLikeResponse(state)],
    [
      [expect.objectContaining({ objectID: '9', hasBestPrice: false, pageType: 'Home' })],
      [expect.objectContaining({ objectID: '8', hasBestPrice: true, pageType: 'Product', widgetId: 'w' })],
    ],
  ],
  [
    'a new request takes the recommendations of all pages',
    [bestSellers, liked, unbxdRecommendationsInit()],
    (state) => [...homeBestSellersResponse(state), ...youMayAlsoLikeResponse(state)],
    [],
  ],
  [
    'reviews know whose they are until others are asked for',
    [reviewRequestSuccess({ productCode: '7' }, { reviews: [] }), reviewRequestInit()],
    getReviewData,
    { req: {}, data: {}, fetching: true, fetched: false, error: false },
  ],
  [
    'the thanks for a review outlast the next dialog',
    [closeReviewDialog({ showThankMsg: true }), openOverviewDialog()],
    productOverview,
    { ...closed, detailsOpen: true, overview: true, data: { showThankMsg: true } },
  ],
  [
    'the thanks for a review go when the dialog is closed',
    [closeReviewDialog({ showThankMsg: true }), openOverviewDialog(), closeDetailDialog()],
    productOverview,
    closed,
  ],
])('%s', (_, actions, look, expected) => {
  expect(look(stateAfter(...actions))).toEqual(expected);
});
