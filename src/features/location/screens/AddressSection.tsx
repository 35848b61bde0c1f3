import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { setLoginSource, toggleSignUp } from '@/services/session/signInOverlay';
import { useSignedIn } from '@/services/session/useSignedIn';
import { useRequest } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { Spinner } from '@/ui/views/Spinner';
import { getUserAddressesData, savedAddresses } from '../state/addresses';
import { hidePersonalisationDrawer } from '../state/drawer';
import { locationTexts } from '../state/texts';
import type { HostPage } from './DeliveryLocation';
import { OptionRow, RowIcon } from './OptionRow';
import { SavedAddressList } from './SavedAddressList';

/** A guest is led to the sign-in. A signed-in shopper without addresses sees nothing here. */
export function AddressSection(host: HostPage) {
  const dispatch = useDispatch();
  const signedIn = useSignedIn();
  const { addresses = [] } = useSelector(getUserAddressesData).data;
  const isKnown = addresses.length > 0;
  const { fetching } = useRequest(savedAddresses, signedIn ? {} : undefined, isKnown ? 'never' : 'screen');

  if (signedIn === false) {
    const login = () => {
      dispatch(hidePersonalisationDrawer());
      dispatch(setLoginSource(host.page));
      dispatch(toggleSignUp());
    };
    return (
      <OptionRow
        icon="account"
        label={locationTexts.LOGIN_TO_SELECT_ADDRESS}
        onPress={login}
        testID="personalization_login_to_select_address"
      />
    );
  }
  if (fetching) return <Spinner style={styles.wait} />;
  if (!signedIn || addresses.length === 0) return null;
  return (
    <View style={styles.section}>
      <View style={styles.heading}>
        <RowIcon name="account" />
        <Text style={styles.title}>{locationTexts.SELECT_FROM_ADDRESSES}</Text>
      </View>
      <SavedAddressList host={host} addresses={addresses} />
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  wait: { minHeight: 56 },
  section: { paddingBottom: 16 },
  heading: { minHeight: 60, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  title: { fontFamily: typography.fontFamilyMedium, fontSize: 15, color: palette.text.primary },
}));
