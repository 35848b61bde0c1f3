import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { TextLink } from '@/ui/views/TextLink';
import { getPincodeServiceabilityData, getSelectedAddress, selectNewAddress } from '../../state/addresses';
import {
  getAvailableAddressState,
  getshowAllAddressesState,
  setshowAllAddresses,
} from '../../state/shipping';
import { AddressRow } from './AddressRow';

/** Until the shopper asks for the others. */
const MAX_COLLAPSED_ADDRESSES = 4;

export function MobileAvailableAddressList() {
  const dispatch = useDispatch();
  const addresses = useSelector(getAvailableAddressState);
  const selectedId = useSelector(getSelectedAddress);
  const { error } = useSelector(getPincodeServiceabilityData);
  const isOpen = useSelector(getshowAllAddressesState) || addresses.length <= MAX_COLLAPSED_ADDRESSES;
  return (
    <>
      <View testID="shipping_addresses_list" accessibilityRole="radiogroup">
        {addresses.slice(0, isOpen ? undefined : MAX_COLLAPSED_ADDRESSES).map((address, place) => {
          const isSelected = address.id === selectedId;
          const isRefused = isSelected && error && String(error.pincode) === address.postalCode;
          return (
            <AddressRow
              key={address.id}
              address={address}
              place={place}
              isSelected={isSelected}
              refusal={isRefused ? error.apiErrorMessage : undefined}
              onSelect={() => dispatch(selectNewAddress({ address }))}
            />
          );
        })}
      </View>
      {!isOpen && (
        <View testID="shipping_address_view_all_container" style={styles.viewAll}>
          <TextLink
            label="View all addresses"
            onPress={() => dispatch(setshowAllAddresses(true))}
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
