/** The products that go with the one on show, each to be added from here. */
import { useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { getSTLTitle } from '@/config/shops';
import { getHeaderCartResponse } from '@/features/basket/state/headerCart';
import { ProductRail } from '@/features/catalogue/screens/ProductRail';
import { itemOf } from '@/features/catalogue/state/recommendations';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { BottomSheet } from '@/ui/views/BottomSheet';
import {
  completeCollectionInit,
  completeCollectionResponse,
  getCompleteCollection,
  getLookProducts,
  setCompleteCollectionPreviousPid,
} from '../../state/completeLook';
import { productPageResponse } from '../../state/productPage';
import { stlSelectedProduct } from '../../state/quickAdd';
import { ProductForm } from './ProductForm';
import { StlSizeModal } from './StlSizeModal';

/** Asks for the look of the product on show, unless it is there. */
function useLook() {
  const { dispatch, getState } = useStore<RootState>();
  const { name: page } = useRoute();
  const isFocused = useIsFocused();
  const { code: pid } = useSelector(productPageResponse).data;
  const { fetching, fetched } = useSelector(completeCollectionResponse);
  const isMissing = !fetching && !fetched;
  const ask = useEffectEvent(() => {
    const { previousPid, error } = completeCollectionResponse(getState());
    if (!pid || (previousPid === pid && !error && !isMissing)) return;
    const cart = getHeaderCartResponse(getState()).data.guid;
    dispatch(completeCollectionInit());
    dispatch(getCompleteCollection({ page, pid, cart }));
    dispatch(setCompleteCollectionPreviousPid({ previousPid: pid }));
  });
  useEffect(() => {
    if (isFocused) ask();
  }, [isFocused, pid, isMissing]);
}

const title = getSTLTitle(BUILD_CONCEPT);

interface Props {
  showStlModal: boolean;
  setShowStlModal: (show: boolean) => void;
}

export function CompleteTheLook({ showStlModal, setShowStlModal }: Props) {
  useLook();
  const products = useSelector(getLookProducts);
  const selected = useSelector(stlSelectedProduct);
  if (!showStlModal || products.length === 0) return null;

  const close = () => setShowStlModal(false);
  const asked = products.find(({ productCode }) => productCode === selected);
  return (
    <>
      <BottomSheet
        title={title}
        head={{ headingTestID: 'complete_the_look_modal_title' }}
        onClose={close}
        testID="complete_the_look_modal"
        outsideTestID="complete_the_look_modal_container"
        pullerTestID="complete_the_look_modal_divider"
      >
        <View testID="complete_the_look_modal_content" style={styles.content}>
          <View testID="complete_the_look_modal_rails_container">
            <ProductRail
              type="completeTheLook"
              // The search service counts only what it has recommended itself.
              products={products.map((product) =>
                itemOf({ ...product, title: product.name, uniqueId: undefined }, '', ''),
              )}
              onOpen={close}
              renderBelow={({ imageSrc }, index) =>
                products[index] && <ProductForm product={products[index]} imageUrl={imageSrc} />
              }
            />
          </View>
        </View>
      </BottomSheet>
      {asked && <StlSizeModal product={asked} />}
    </>
  );
}

const styles = createStyles(() => ({
  content: { paddingBottom: 16 },
}));
