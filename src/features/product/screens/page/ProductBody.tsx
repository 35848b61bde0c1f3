/** Everything that a product page says of its product, in the order that holds in every shop. */
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { productPageResponse } from '../../state/productPage';

export function ProductBody() {
  const { name } = useSelector(productPageResponse).data;
  return (
    <View testID="pdp_root_container">
      <View testID="pdp_main_container">
        <Text style={styles.name}>{name}</Text>
      </View>
    </View>
  );
}

const styles = createStyles(({ typography, palette }) => ({
  name: { ...typography.h4, padding: 16, color: palette.text.primary },
}));
