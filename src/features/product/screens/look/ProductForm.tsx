/**
 * Button below a product of the look. It adds the product to the cart, or first asks for a size if there are several.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { ActivityIndicator, Pressable, Text, View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { addbasketResponse } from '@/features/basket/state/addToBasket';
import { getUnbxdSizeVariants } from '@/features/catalogue/state/searchRecords';
import type { UnbxdProduct } from '@/features/search/state/listing';
import type { RootState } from '@/shell/store/reducers';
import { createStyles, theme } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { Icon } from '@/ui/views/Icon';
import { productLabels } from '../../state/productLabels';
import {
  quickViewReducerResponse,
  showStlSizeModal,
  variantRequest,
  variantRequestInit,
} from '../../state/quickAdd';
import { addLookProduct, getLookProductErrorMessage } from './addLookProduct';

interface Props {
  product: UnbxdProduct;
  imageUrl?: string;
}

/**
 * Adds this product to the cart as soon as no other product is being added. The store only holds the latest response,
 * so after parallel requests an error could appear below the wrong product.
 */
function useAddToCartQueue({ product, imageUrl }: Props) {
  const store = useStore<RootState>();
  const { fetching } = useSelector(addbasketResponse);
  const [isQueued, setQueued] = useState(false);
  const add = useEffectEvent(() => {
    // This product has only one size, such as `{ XL: { code: '123', inStock: '4' } }`. If there are several, the
    // shopper chooses one in `StlSizeModal`.
    const [firstVariant = {}] = getUnbxdSizeVariants(product.childDetail);
    const [[sizeName, size] = []] = Object.entries(firstVariant);
    addLookProduct(store, {
      product,
      imageUrl,
      from: 'plp',
      size: { key: sizeName, code: size?.code, inStock: Number(size?.inStock ?? 0) },
    });
  });
  useEffect(() => {
    if (!isQueued || addbasketResponse(store.getState()).fetching) return;
    setQueued(false);
    add();
  }, [isQueued, fetching, store]);
  // If the shopper closes the sheet while this product is still waiting, adds the product immediately.
  const addBeforeClosing = useEffectEvent(() => isQueued && add());
  useEffect(() => () => void addBeforeClosing(), []);
  return { isQueued, addToQueue: () => setQueued(true) };
}

export function ProductForm({ product, imageUrl }: Props) {
  const { productCode: objectID = '', name, childDetail } = product;
  const { dispatch } = useStore<RootState>();
  const { fetching, init } = useSelector(addbasketResponse);
  const isAdded = useSelector((state: RootState) => !!quickViewReducerResponse(state).submitted[objectID]);
  const error = useSelector((state: RootState) => getLookProductErrorMessage(state, objectID));
  const { isQueued, addToQueue } = useAddToCartQueue({ product, imageUrl });
  const isAdding = fetching && init.objectID === objectID;
  const isBusy = isQueued || isAdding;
  const label = isAdded ? 'ADDED TO BASKET' : productLabels.addToBasket;

  const hasSeveralSizes = (childDetail?.length ?? 0) > 1;
  const askForSize = () =>
    [
      variantRequestInit(),
      variantRequest({ id: objectID, objectID }),
      showStlSizeModal({ objectID }),
    ].forEach(dispatch);
  return (
    <View style={styles.form}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${label}, ${name}`}
        aria-busy={isBusy}
        disabled={isAdded || isBusy}
        onPress={hasSeveralSizes ? askForSize : addToQueue}
        style={({ pressed }) => [styles.button, isAdded && styles.added, pressed && styles.pressed]}
      >
        {isBusy ? (
          <ActivityIndicator color={theme.palette.text.primary} aria-hidden />
        ) : (
          <>
            {isAdded && <Icon name="tick" size={16} />}
            <Text style={styles.label}>{label}</Text>
          </>
        )}
      </Pressable>
      {!!error && <AnnouncedText style={styles.error}>{error}</AnnouncedText>}
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  form: { gap: 4 },
  button: {
    minHeight: 44,
    paddingHorizontal: 4,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: 1.5,
    borderRadius: cornerRadius,
    borderColor: palette.primary.main,
  },
  added: { borderColor: palette.background.white },
  pressed: { opacity: 0.6 },
  label: {
    flexShrink: 1,
    fontFamily: typography.fontFamilyBold,
    fontSize: 12,
    lineHeight: 16,
    textAlign: 'center',
    color: palette.text.primary,
  },
  error: texts.error,
}));
