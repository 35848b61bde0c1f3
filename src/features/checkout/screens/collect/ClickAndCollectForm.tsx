/** Lets the shopper choose the store from which the order is collected, and the person who collects it. */
import { useIsFocused } from '@react-navigation/native';
import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { getClickAndCollectSelectedStoreData, setStoreListDialogForMobile } from '../../state/shipping';
import { CollectionContactForm } from './CollectionContactForm';
import { StoreCard } from './StoreCard';
import { StoreListDialog } from './StoreListDialog';
import { StoreSearchButton } from './StoreSearchButton';

function CollectionForm() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const { selectedStoreAddressId, selectedStoreAddress, showStoreListDialogForMobile } = useSelector(
    getClickAndCollectSelectedStoreData,
  );
  // If the shopper opens another page, hide the dialog, because it would cover that page.
  const isListVisible = showStoreListDialogForMobile && isFocused;
  const openList = () => dispatch(setStoreListDialogForMobile(true));
  return (
    <View testID="shipping_click_collect_form_container" style={styles.parts}>
      {selectedStoreAddressId && selectedStoreAddress ? (
        <View style={styles.chosen}>
          <StoreCard
            store={selectedStoreAddress}
            getTestID={(part) => `shipping_click_collect_selected_store_${part}`}
            action={{ name: 'change', label: 'Change store', onPress: openList }}
          />
        </View>
      ) : (
        <StoreSearchButton onPress={openList} />
      )}
      <CollectionContactForm />
      {isListVisible && <StoreListDialog />}
    </View>
  );
}

export const ClickAndCollectForm = () => (
  <View testID="shipping_click_collect_container" style={styles.form}>
    <Text testID="shipping_click_collect_exchange_info" style={styles.note}>
      Note: The product exchange feature is not available for this shipping method
    </Text>
    <View testID="shipping_click_collect_separator" style={styles.separator} />
    <Text testID="shipping_click_collect_title" style={styles.title} accessibilityRole="header">
      Select by City or Mall
    </Text>
    <CollectionForm />
  </View>
);

const styles = createStyles(({ palette, texts }) => ({
  form: { padding: 16, gap: 12 },
  note: texts.error,
  separator: { height: 1, backgroundColor: palette.divider },
  title: texts.title,
  parts: { gap: 24 },
  chosen: { padding: 16, borderRadius: 8, backgroundColor: palette.background.darkGrey },
}));

/** Names under which the web shop uses this code. */
export { CollectionForm as MobileCandCForm };
