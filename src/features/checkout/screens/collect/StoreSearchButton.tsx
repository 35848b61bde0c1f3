import { Pressable, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';
import { getHiddenProps } from '@/ui/views/Overlay';
import { TextField } from '@/ui/views/TextField';

export const SEARCH_FIELD_TEXTS = {
  label: 'Search by city, locality or mall name',
  placeholder: 'Enter the city, locality or mall',
};

/** Button that looks like a search field. It opens the list of stores, which contains the real search field. */
export const StoreSearchButton = ({ onPress }: { onPress: () => void }) => (
  <View testID="shipping_click_collect_search_container">
    <Pressable
      testID="shipping_click_collect_search_button"
      accessibilityRole="button"
      accessibilityLabel={SEARCH_FIELD_TEXTS.label}
      onPress={onPress}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <View testID="shipping_click_collect_input_container" {...getHiddenProps(true)}>
        <TextField
          {...SEARCH_FIELD_TEXTS}
          editable={false}
          testID="shipping_click_collect_search_input"
          labelTestID="shipping_click_collect_search_label"
        >
          <Icon name="search" size={20} color={theme.palette.text.link} />
        </TextField>
      </View>
    </Pressable>
  </View>
);

const styles = createStyles(() => ({ pressed: { opacity: 0.6 } }));
