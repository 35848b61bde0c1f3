import { useEffect, useState } from 'react';
import { FlatList, Keyboard, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useDispatch, useSelector } from 'react-redux';
import { createChoosePincodeActions } from '@/features/location/state/chosenLocation';
import { AlertManager } from '@/services/alerts/alertManager';
import { toList } from '@/services/records';
import { CheckoutEventType, getShippingEventData } from '@/services/reports/checkoutEventData';
import { reportCheckoutEvent } from '@/services/reports/shoppingEvents';
import { removeStoredAddressId } from '@/services/session/cookies';
import { createStyles } from '@/ui/theme';
import { FullScreenDialog } from '@/ui/views/FullScreenDialog';
import { IconButton } from '@/ui/views/IconButton';
import { TextField } from '@/ui/views/TextField';
import {
  type CollectionStore,
  getClickAndCollectStoreList,
  selectClickAndCollectStore,
  setStoreListDialogForMobile,
} from '../../state/shipping';
import { StoreCard } from './StoreCard';
import { SEARCH_FIELD_TEXTS } from './StoreSearchButton';

const TITLE = 'Select store';
/** Time without typing after which the list is filtered. */
const SEARCH_DELAY_MS = 200;

function getFilteredStoreList(searchText: string, stores: readonly CollectionStore[]) {
  if (!searchText) return stores;
  const searched = searchText.trim().toLowerCase();
  return stores.filter(({ address }) => address?.formattedAddress?.toLowerCase().includes(searched));
}

function StoreList({ searchText }: { searchText: string }) {
  const dispatch = useDispatch();
  const stores = getFilteredStoreList(searchText, toList(useSelector(getClickAndCollectStoreList).posList));
  if (searchText && !stores.length) {
    return <Text style={styles.nothing}>{`No results found for "${searchText}"`}</Text>;
  }

  const handleSelectStore = (store: CollectionStore) => {
    const { name: storeCode = '', address: { formattedAddress = '', postalCode = '' } = {} } = store;
    dispatch(selectClickAndCollectStore({ selectedStoreAddressId: storeCode, selectedStoreAddress: store }));
    dispatch(setStoreListDialogForMobile(false));
    const eventType = CheckoutEventType.CLICK_AND_COLLECT_SELECT_STORE;
    const data = { eventLabel: formattedAddress };
    void reportCheckoutEvent(getShippingEventData({ eventType, data }));
    // Make the store's pincode the delivery location, because prices and offers depend on it.
    void removeStoredAddressId();
    createChoosePincodeActions({ pincode: postalCode, page: 'newCheckout' }).forEach(dispatch);
  };
  return (
    <FlatList
      data={stores}
      keyExtractor={(_store, index) => String(index)}
      keyboardShouldPersistTaps="handled"
      // Hides the keyboard when the shopper drags the list. `keyboardDismissMode="on-drag"` isn't used, because in a
      // browser any scrolling would take the focus from the search field.
      onScrollBeginDrag={Keyboard.dismiss}
      renderItem={({ item: store, index }) => (
        <View testID={`shipping_click_collect_store_item_${index}`} style={styles.store}>
          <StoreCard
            store={store}
            getTestID={(part) => `shipping_click_collect_store_${part}_${index}`}
            action={{ name: 'select', label: TITLE, onPress: () => handleSelectStore(store) }}
            badge={store.isDefault ? 'DEFAULT' : undefined}
          />
        </View>
      )}
    />
  );
}

export function StoreListDialog() {
  const dispatch = useDispatch();
  const { top } = useSafeAreaInsets();
  const [typed, setTyped] = useState('');
  const [searchText, setSearchText] = useState('');
  // Hides the message that delivery dates have changed, which would cover the list.
  useEffect(AlertManager.dismissDeliveryInfoOnNavigation, []);
  useEffect(() => {
    const timer = setTimeout(() => setSearchText(typed), SEARCH_DELAY_MS);
    return () => clearTimeout(timer);
  }, [typed]);
  const close = () => dispatch(setStoreListDialogForMobile(false));
  return (
    <FullScreenDialog testID="shipping_click_collect_store_modal" label={TITLE} onClose={close}>
      <View testID="shipping_click_collect_modal_container" style={[styles.page, { paddingTop: top }]}>
        <View testID="shipping_click_collect_modal_header" style={styles.header}>
          <View testID="shipping_click_collect_back_container">
            <IconButton
              icon="back"
              label="Back"
              onPress={close}
              testID="shipping_click_collect_back_button"
              iconTestID="shipping_click_collect_back_icon"
            />
          </View>
          <Text testID="shipping_click_collect_modal_title" style={styles.title} accessibilityRole="header">
            {TITLE}
          </Text>
        </View>
        <View testID="shipping_click_collect_modal_search_container" style={styles.search}>
          <TextField
            {...SEARCH_FIELD_TEXTS}
            value={typed}
            onChangeText={setTyped}
            autoFocus
            autoCorrect={false}
            returnKeyType="search"
            testID="shipping_click_collect_modal_search_input"
            labelTestID="shipping_click_collect_modal_search_label"
          />
        </View>
        {/* With a new `key` for each search, the list starts at its top again. */}
        <StoreList key={searchText} searchText={searchText} />
      </View>
    </FullScreenDialog>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  page: { flex: 1 },
  header: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 8,
  },
  title: texts.heading,
  search: { paddingHorizontal: 16, paddingBottom: 16 },
  store: { padding: 16, borderTopWidth: 1, borderTopColor: palette.divider },
  nothing: { ...texts.body, padding: 16 },
}));

/** Names under which the web shop uses this code. */
export { StoreListDialog as MobileCandCStoreListDailog };
