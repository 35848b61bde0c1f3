/** Stands in place of a listing without products, and leads on from there. */
import { ScrollView, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { formEncodedUrl, searchPath } from '@/app/commonUtils/links';
import { getReactConfigStateSelector } from '@/app/configuration/configSelectors';
import { HOME_PATH } from '@/app/navigation/routes';
import { createStyles, theme } from '@/ui/theme';
import { corner } from '@/ui/theme/brand';
import { BrandGround } from '@/ui/views/BrandGround';
import { Button } from '@/ui/views/Button';
import { Icon } from '@/ui/views/Icon';
import { TextLink } from '@/ui/views/TextLink';
import { unnarrowed } from '../state/choices';
import { getFilterData } from '../state/filter';
import { getUnbxdCategoryData } from '../state/listing';
import { applyListingPath, formAsPath } from '../state/listingPath';
import { SmartSearchEntryPoint } from './SmartSearchEntryPoint';
import { useRecentSearches } from './useRecentSearches';

const shortened = (term: string) => (term.length > 20 ? `${term.slice(0, 17)}...` : term);

export function EmptySearch() {
  const filter = useSelector(getFilterData);
  const category = useSelector(getUnbxdCategoryData).data.name;
  const { smartSearch } = useSelector(getReactConfigStateSelector);
  const [recentSearches] = useRecentSearches();
  const { searched, facets = {} } = filter.q;
  const isNarrowed = [...filter.price, ...filter.discount, ...Object.keys(facets)].length > 0;

  return (
    <ScrollView
      testID="listing_emptySearch_main_scroll_view"
      showsVerticalScrollIndicator={false}
      contentContainerStyle={styles.column}
    >
      <BrandGround style={styles.card}>
        <Icon name="search" size={56} color={theme.palette.text.primary} testID="listing_emptySearch_image" />
        <Text testID="listing_emptySearch_no_match_text" style={styles.heading} accessibilityRole="header">
          {`Sorry, there are no matches for “${searched || category || ''}”`}
        </Text>
        <Text testID="listing_emptySearch_check_spelling_text" style={styles.text}>
          Check your spelling, use different keywords and try again
        </Text>
      </BrandGround>
      {isNarrowed && (
        <Button label="Clear All" onPress={() => applyListingPath(formAsPath(unnarrowed(filter)))} />
      )}
      {recentSearches.length > 0 && (
        <View testID="listing_emptySearch_recent_search_container" style={styles.recent}>
          <Text testID="listing_emptySearch_recent_search_text" style={styles.text}>
            Recent searches:
          </Text>
          {recentSearches.map((term) => (
            <TextLink
              key={term}
              testID="listing_emptySearch_recent_searches"
              label={shortened(term)}
              onPress={() => applyListingPath(formEncodedUrl(searchPath(term), HOME_PATH))}
            />
          ))}
        </View>
      )}
      {smartSearch?.enableEntryPoint && <SmartSearchEntryPoint />}
    </ScrollView>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  column: { padding: 16, gap: 24 },
  card: { alignItems: 'center', gap: 12, padding: 24, borderRadius: corner },
  heading: {
    fontFamily: typography.fontFamilySemibold,
    fontSize: 18,
    lineHeight: 26,
    textAlign: 'center',
    color: palette.text.primary,
  },
  text: {
    fontFamily: typography.fontFamily,
    fontSize: 14,
    lineHeight: 20,
    textAlign: 'center',
    color: palette.text.primary,
  },
  recent: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, rowGap: 24 },
}));
