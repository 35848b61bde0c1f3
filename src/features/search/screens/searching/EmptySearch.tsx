import { ScrollView, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getFilterData, getSearchedTerm } from '@/features/search/state/filter';
import { removeAllFilters } from '@/features/search/state/filterChoices';
import { getListingCategoryResponse } from '@/features/search/state/listing';
import { applyListingPath, buildListingPath } from '@/features/search/state/listingPath';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { addPathPrefix, getSearchPathForTypedTerm } from '@/services/navigation/links';
import { HOME_PATH } from '@/services/navigation/routes';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { NoticeCard } from '@/ui/views/NoticeCard';
import { TextButton } from '@/ui/views/TextButton';
import { SearchSection } from './SearchSection';
import { SmartSearchEntryPoint } from './SmartSearchEntryPoint';
import { TopSearches } from './TopSearches';
import { useRecentSearches } from './useRecentSearches';

const shortenTerm = (term: string) => (term.length > 20 ? `${term.slice(0, 17)}...` : term);

const openSearchResults = (term: string) =>
  applyListingPath(addPathPrefix(getSearchPathForTypedTerm(term), HOME_PATH));

/** Page that is shown when a listing has no products. It offers other searches. */
export function EmptySearch() {
  const filters = useSelector(getFilterData);
  const term = useSelector(getSearchedTerm);
  const category = useSelector(getListingCategoryResponse).data.name;
  const { smartSearch } = useSelector(getConfiguration);
  const [recentSearches] = useRecentSearches();
  const otherSearches = recentSearches.filter((recent) => recent !== term);
  const pathWithoutFilters = buildListingPath(removeAllFilters(filters));
  const isFiltered = pathWithoutFilters !== buildListingPath(filters);

  return (
    <ScrollView
      testID="listing_emptySearch_main_scroll_view"
      showsVerticalScrollIndicator={false}
      contentContainerStyle={styles.page}
    >
      <View style={styles.column}>
        <NoticeCard icon="search" iconTestID="listing_emptySearch_image">
          <Text testID="listing_emptySearch_no_match_text" style={styles.heading} accessibilityRole="header">
            {`Sorry, there are no matches for “${term || category || ''}”`}
          </Text>
          <Text testID="listing_emptySearch_check_spelling_text" style={styles.text}>
            Check your spelling, use different keywords and try again
          </Text>
        </NoticeCard>
        {isFiltered && <Button label="Clear filters" onPress={() => applyListingPath(pathWithoutFilters)} />}
      </View>
      {otherSearches.length > 0 && (
        <SearchSection titleTestID="listing_emptySearch_recent_search_text" title="Recent searches:">
          <View testID="listing_emptySearch_recent_search_container" style={styles.recent}>
            {otherSearches.map((recent) => (
              <TextButton
                key={recent}
                testID="listing_emptySearch_recent_searches"
                label={shortenTerm(recent)}
                onPress={() => openSearchResults(recent)}
              />
            ))}
          </View>
        </SearchSection>
      )}
      {smartSearch?.enableEntryPoint && <SmartSearchEntryPoint />}
      <TopSearches onChoose={(chosen) => openSearchResults(chosen.term)} />
    </ScrollView>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  page: { paddingBottom: 24 },
  column: { paddingTop: 16, paddingHorizontal: 16, gap: 16 },
  heading: {
    maxWidth: '100%',
    fontFamily: typography.fontFamilySemibold,
    fontSize: 18,
    lineHeight: 26,
    textAlign: 'center',
    color: palette.text.primary,
  },
  // Breaks the text into two lines of similar length.
  text: { maxWidth: 280, textAlign: 'center', ...texts.body },
  recent: { paddingHorizontal: 16, flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, rowGap: 24 },
}));
