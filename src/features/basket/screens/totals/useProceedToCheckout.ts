import { useStore } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { isIOS } from '@/services/apiUtils';
import { reportBeginCheckout } from '@/services/reports/shoppingEvents';
import { toggleSignUp } from '@/services/session/signInOverlay';
import { isShopperSignedIn } from '@/services/session/userStatus';
import type { RootState } from '@/shell/store/reducers';
import { getCartEntries, getCartTotalPrice } from '../../state/cart';
import type { CartItem } from '../../state/cartItems';
import { hideCartDrawer } from '../../state/page';
import { verifyCartAndOpenCheckoutAction } from '../../state/requests';

/**
 * Names of the reported fields. They depend on whether the shopper taps "PROCEED" on the page or in the price drawer.
 */
const FIELD_NAMES = {
  page: { prefix: 'item_', positionField: 'index' },
  drawer: { prefix: '', positionField: 'position' },
} as const;
type ProceedSource = keyof typeof FIELD_NAMES;

function toReportItem(source: ProceedSource, item: CartItem) {
  const { prefix, positionField } = FIELD_NAMES[source];
  const { colorVariantCode = '', allCategories, categories } = item;
  return {
    [`${prefix}brand`]: `${BUILD_CONCEPT} - ${item.brand}`,
    [`${prefix}category`]: categories[0]?.code ?? '',
    [`${prefix}category1`]: allCategories[0]?.value ?? '',
    [`${prefix}category2`]: allCategories[1]?.value ?? '',
    [`${prefix}category3`]: allCategories[2]?.value ?? '',
    [`${prefix}id`]: colorVariantCode,
    [`${prefix}name`]: item.name,
    [`${prefix}variant`]: colorVariantCode,
    [positionField]: item.cartEntryIndex,
    price: item.price,
    quantity: item.quantity,
  };
}

/** Returns a function that takes the shopper to the checkout. A guest must sign in first. */
export function useProceedToCheckout(source: ProceedSource) {
  const { dispatch, getState } = useStore<RootState>();
  return async () => {
    const isSignedIn = await isShopperSignedIn();
    if (!isSignedIn) {
      // On iOS, the sign-in can only open after the price drawer has closed.
      if (isIOS()) dispatch(hideCartDrawer());
      dispatch(toggleSignUp({ requestedByPage: 'cart' }));
      return;
    }
    const state = getState();
    const items = getCartEntries(state)
      .flatMap((entry) => (entry.isCombo ? entry.entries : [entry]))
      .map((item) => toReportItem(source, item));
    const step = { dimension7: 'Normal Checkout', option: '', step: 1 };
    void reportBeginCheckout({ ...step, items }, getCartTotalPrice(state));
    dispatch(hideCartDrawer());
    dispatch(verifyCartAndOpenCheckoutAction());
  };
}
