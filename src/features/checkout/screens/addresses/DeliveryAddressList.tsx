import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { TextButton } from '@/ui/views/TextButton';
import {
  getPincodeServiceabilityState,
  getSelectedAddressId,
  selectDeliveryAddress,
} from '../../state/addresses';
import { areAllAddressesShown, getShippingAddresses, setShowAllAddresses } from '../../state/shipping';
import { AddressRow } from './AddressRow';

/** Number of addresses that are shown until the shopper taps "View all addresses". */
const MAX_COLLAPSED_ADDRESSES = 4;

export function DeliveryAddressList() {
  const dispatch = useDispatch();
  const addresses = useSelector(getShippingAddresses);
  const selectedId = useSelector(getSelectedAddressId);
  const { error: pincodeError } = useSelector(getPincodeServiceabilityState);
  const areAllShown = useSelector(areAllAddressesShown) || addresses.length <= MAX_COLLAPSED_ADDRESSES;
  const shownAddresses = areAllShown ? addresses : addresses.slice(0, MAX_COLLAPSED_ADDRESSES);
  return (
    <>
      <View testID="shipping_addresses_list" accessibilityRole="radiogroup">
        {shownAddresses.map((address, index) => {
          const isSelected = address.id === selectedId;
          const hasError = isSelected && pincodeError && String(pincodeError.pincode) === address.postalCode;
          return (
            <AddressRow
              key={address.id}
              address={address}
              index={index}
              isSelected={isSelected}
              error={hasError ? pincodeError.apiErrorMessage : undefined}
              onSelect={() => dispatch(selectDeliveryAddress({ address }))}
            />
          );
        })}
      </View>
      {!areAllShown && (
        <View testID="shipping_address_view_all_container" style={styles.viewAll}>
          <TextButton
            label="View all addresses"
            onPress={() => dispatch(setShowAllAddresses(true))}
            testID="shipping_address_view_all_button"
            labelTestID="shipping_address_view_all_text"
          />
        </View>
      )}
    </>
  );
}

const styles = createStyles(({ palette }) => ({
  viewAll: { padding: 16, alignItems: 'center', borderTopWidth: 1, borderTopColor: palette.divider },
}));

/** Names under which the web shop uses this code. */
export { DeliveryAddressList as MobileAvailableAddressList };
