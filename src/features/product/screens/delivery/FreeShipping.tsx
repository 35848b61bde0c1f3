import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import { navigate } from '@/services/navigation/navigation';
import { TextButton } from '@/ui/views/TextButton';
import { getProductPageResponse } from '../../state/productPage';

/**
 * Link to a page that explains when shipping is free. Nesterra describes its shipping charges in `NesterraShipping`
 * instead.
 */
export function FreeShipping() {
  const { freeShippingInfo } = useSelector(getProductPageResponse).data;
  if (!freeShippingInfo || isNesterraConcept(BUILD_CONCEPT)) return null;
  return (
    <View testID="pdp_shipping_info_message_main_container">
      <TextButton
        label={freeShippingInfo}
        labelTestID="pdp_shipping_info_message_text"
        onPress={() => navigate('/in/en/helpShipping')}
      />
    </View>
  );
}
