import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useSelector, useStore } from 'react-redux';
import { addToBasketInitState } from '@/features/basket/state/addToBasket';
import { unbxdRecommendationsInit } from '@/features/catalogue/state/recommendations';
import { getGeoUserSegmentData } from '@/features/location/state/userSegments';
import type { RootState } from '@/shell/store/reducers';
import { notifyMeInit } from '../../state/availability';
import { getChosenCode } from '../../state/chosenProduct';
import { pricePromotionInit, pricePromotionRequest } from '../../state/offers';
import { hideGiftCardForm, hideReviewModal, productHeaderInit } from '../../state/productDialogs';
import { productFormResponse, productSelectColor } from '../../state/productForm';
import {
  getProductPage,
  productPageInit,
  productPageResponse,
  socialProofReset,
} from '../../state/productPage';
import { quickViewInit, variantRequestInit } from '../../state/quickAdd';

/** What is left of the product before. */
const FORGET = [
  variantRequestInit(),
  productPageInit(),
  pricePromotionInit(),
  productSelectColor({}),
  addToBasketInitState(),
  socialProofReset(),
  productHeaderInit(),
  hideReviewModal(),
  hideGiftCardForm(),
];

/** Asks for the product at every return to its page, and for other prices when the shopper's groups have changed. */
export function useProduct(pid: string) {
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const segments = useSelector(getGeoUserSegmentData).join();
  const { fetching, fetched } = useSelector(productPageResponse);
  const askedFor = useRef('');

  const ask = (code: string, priced: string) => {
    askedFor.current = segments;
    dispatch(getProductPage({ pid: code, userSegmentsDetails: getGeoUserSegmentData(getState()) }));
    dispatch(pricePromotionRequest({ code: priced }));
  };
  const open = useEffectEvent(() => {
    [...FORGET, unbxdRecommendationsInit(), quickViewInit(), notifyMeInit()].forEach(dispatch);
    ask(pid, pid);
  });
  /** For what is chosen by now. */
  const refresh = useEffectEvent(() => {
    const { color } = productFormResponse(getState());
    ask(color.code || pid, getChosenCode(getState()) || pid);
  });

  useEffect(() => {
    if (isFocused && pid) open();
  }, [isFocused, pid]);

  useEffect(() => {
    if (isFocused && pid && segments !== askedFor.current) refresh();
  }, [isFocused, pid, segments]);

  // A shopper who signed in or out while the product was on its way gets it for another price.
  const isDropped = isFocused && pid !== '' && !fetching && !fetched;
  useEffect(() => {
    const now = productPageResponse(getState());
    if (isDropped && !now.fetching && !now.fetched) refresh();
  }, [isDropped, getState]);

  useEffect(() => () => FORGET.forEach(dispatch), [dispatch]);
}
