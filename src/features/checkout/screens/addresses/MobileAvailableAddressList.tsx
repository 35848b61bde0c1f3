import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { TextLink } from '@/ui/views/TextLink';
import { getPincodeServiceabilityData, getSelectedAddress, selectNewAddress } from '../../state/addresses';
import { getShowDeliverySlotsStatusSelector } from '../../state/deliverySlots';
import {
  getAvailableAddressState,
  getshowAllAddressesState,
  setshowAllAddresses,
} from '../../state/shipping';
import { DeliverySlotsFeatureSection } from '../slots/DeliverySlotsFeatureSection';
import { AddressRow } from './AddressRow';

/** Until the shopper asks for the others. */
const MOST_AT_FIRST = 4;

export function MobileAvailableAddressList() {
  const dispatch = useDispatch();
  const addresses = useSelector(getAvailableAddressState);
  const selectedId = useSelector(getSelectedAddress);
  const { error } = useSelector(getPincodeServiceabilityData);
  const hasFurniture = useSelector(getShowDeliverySlotsStatusSelector);
  const isOpen = useSelector(getshowAllAddressesState) || addresses.length <= MOST_AT_FIRST;
  return (
    <>
      <View testID="shipping_addresses_list" accessibilityRole="radiogroup">
        {addresses.slice(0, isOpen ? undefined : MOST_AT_FIRST).map((address, place) => {
          const isSelected = address.id === selectedId;
          const isRefused = isSelected && error && error.pincode === address.postalCode;
          return (
            <View key={address.id}>
              <AddressRow
                address={address}
                place={place}
                isSelected={isSelected}
                refusal={isRefused ? error.apiErrorMessage : undefined}
                onSelect={() => dispatch(selectNewAddress({ address }))}
              />
              {isSelected && !isRefused && hasFurniture && (
                <View style={styles.days}>
                  <DeliverySlotsFeatureSection />
                </View>
              )}
            </View>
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
  days: { paddingHorizontal: 16, paddingBottom: 16 },
  viewAll: { padding: 16, alignItems: 'center', borderTopWidth: 1, borderTopColor: palette.divider },
}));
