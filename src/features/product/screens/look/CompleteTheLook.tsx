/** Sheet with the products that complete the look. The shopper can add each of them to the cart. */
import { useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { getShopTheLookTitle } from '@/config/shops';
import { getHeaderCartResponse } from '@/features/basket/state/headerCart';
import { ProductRail } from '@/features/catalogue/screens/ProductRail';
import { toRailItem } from '@/features/catalogue/state/recommendations';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { BottomSheet } from '@/ui/views/BottomSheet';
import {
  getLookProducts,
  getLookResponse,
  lookProductsInit,
  lookProductsRequest,
  setPreviousLookPid,
} from '../../state/completeLook';
import { getProductPageResponse } from '../../state/productPage';
import { getProductCodeInSizeSheet } from '../../state/quickAdd';
import { LookProductButton } from './LookProductButton';
import { LookSizeSheet } from './LookSizeSheet';

/** Loads the products that complete the look of the displayed product, unless they are already loaded. */
function useLoadLook() {
  const { dispatch, getState } = useStore<RootState>();
  const { name: page } = useRoute();
  const isFocused = useIsFocused();
  const { code: pid } = useSelector(getProductPageResponse).data;
  const { fetching, fetched } = useSelector(getLookResponse);
  // False before the first request, and after a sign-in or sign-out has cancelled the request.
  const isRequested = fetching || fetched;
  const loadLook = useEffectEvent(() => {
    const { previousPid, error } = getLookResponse(getState());
    const isRequestedForProduct = isRequested && previousPid === pid;
    if (!pid || (isRequestedForProduct && !error)) return;
    const cart = getHeaderCartResponse(getState()).data.guid;
    dispatch(lookProductsInit());
    dispatch(lookProductsRequest({ page, pid, cart }));
    dispatch(setPreviousLookPid({ previousPid: pid }));
  });
  useEffect(() => {
    if (isFocused) loadLook();
  }, [isFocused, pid, isRequested]);
}

const title = getShopTheLookTitle(BUILD_CONCEPT);
/** These products don't belong to a widget of the search service. */
const NO_PAGE_TYPE = '';
const NO_WIDGET_ID = '';

interface Props {
  isOpen: boolean;
  setOpen: (isOpen: boolean) => void;
}

export function CompleteTheLook({ isOpen, setOpen }: Props) {
  useLoadLook();
  const products = useSelector(getLookProducts);
  const codeInSizeSheet = useSelector(getProductCodeInSizeSheet);
  if (!isOpen || products.length === 0) return null;

  const close = () => setOpen(false);
  const productInSizeSheet = products.find(({ productCode }) => productCode === codeInSizeSheet);
  return (
    <>
      <BottomSheet
        title={title}
        header={{ headingTestID: 'complete_the_look_modal_title' }}
        onClose={close}
        testID="complete_the_look_modal"
        outsideTestID="complete_the_look_modal_container"
        pullerTestID="complete_the_look_modal_divider"
      >
        <View testID="complete_the_look_modal_content" style={styles.content}>
          <View testID="complete_the_look_modal_rails_container">
            <ProductRail
              type="completeTheLook"
              // Removes the `uniqueId`, so that taps aren't reported to the search service. It only counts products
              // that it has recommended itself.
              products={products.map((product) =>
                toRailItem(
                  { ...product, title: product.name, uniqueId: undefined },
                  NO_PAGE_TYPE,
                  NO_WIDGET_ID,
                ),
              )}
              onOpen={close}
              renderBelow={({ imageSrc }, index) =>
                products[index] && <LookProductButton product={products[index]} imageUrl={imageSrc} />
              }
            />
          </View>
        </View>
      </BottomSheet>
      {productInSizeSheet && <LookSizeSheet product={productInSizeSheet} />}
    </>
  );
}

const styles = createStyles(() => ({
  content: { paddingBottom: 16 },
}));
