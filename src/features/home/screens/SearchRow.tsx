/**
 * Row that looks like a search field. A tap opens the search page, which has the real search field. This way, the
 * keyboard only opens there.
 */
import { useNavigation } from '@react-navigation/native';
import { Pressable, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getConfiguration } from '@/services/configuration/configSelectors';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { reportSearchStep } from '@/services/reports';
import { createStyles, theme } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';
import { IconButton } from '@/ui/views/IconButton';

const { text } = theme.palette;

interface Props {
  /** Name of the page in analytics. */
  eventLabel: string;
  /** Whether the row contains a button for the scanner, if the shop has one. */
  canScan?: boolean;
}

export function SearchRow({ eventLabel, canScan = false }: Props) {
  const navigation = useNavigation<ScreenNavigation>();
  const { missingSizes: scannerSettings } = useSelector(getConfiguration);
  const openSearch = () => navigation.navigate('Search');
  return (
    <View style={styles.row}>
      <View style={styles.field} testID="uber_homepage_search_container">
        <IconButton
          icon="search"
          label="Search"
          color={text.link}
          onPress={openSearch}
          testID="uber_homepage_search_icon_button"
        />
        <Pressable
          style={styles.box}
          accessibilityRole="button"
          onPress={() => {
            void reportSearchStep({ eventLabel }, 'searchIconClick');
            openSearch();
          }}
          testID="uber_homepage_search_text_input"
        >
          <Text style={styles.placeholder} numberOfLines={1}>
            What are you looking for?
          </Text>
        </Pressable>
        {canScan && scannerSettings?.enabled && (
          <IconButton
            icon="scan"
            label="Scan"
            color={text.link}
            onPress={() => navigation.navigate('Scan')}
            testID="uber_homepage_scan_icon_button"
          />
        )}
      </View>
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  row: { paddingHorizontal: 16, paddingVertical: 8, backgroundColor: palette.background.white },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 4,
    borderRadius: Math.min(cornerRadius, 22),
    backgroundColor: palette.common.gray95,
  },
  box: { flex: 1, height: 44, justifyContent: 'center' },
  placeholder: texts.secondary,
}));
