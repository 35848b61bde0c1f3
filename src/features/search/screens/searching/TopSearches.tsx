import { useEffect } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { getTopSearches, searchSuggestionsStart } from '@/features/search/state/suggestions';
import { createStyles } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';
import { SearchSection } from './SearchSection';
import type { ChosenTerm } from './searchReports';

/** Popular searches of all shoppers. */
export function TopSearches({ onChoose }: { onChoose: (chosen: ChosenTerm) => void }) {
  const dispatch = useDispatch();
  const searches = useSelector(getTopSearches);
  useEffect(() => {
    dispatch(searchSuggestionsStart({ from: 'topSearches' }));
  }, [dispatch]);

  if (searches.length === 0) return null;
  return (
    <SearchSection
      testID="popular_searches_main_container"
      titleTestID="popular_searches_heading"
      title="Popular searches"
    >
      <View testID="popular_searches_list_container" style={styles.chips}>
        {searches.map(({ query }, index) => (
          <Pressable
            key={`${query}_${index}`}
            testID="popular_searches_list_item"
            style={({ pressed }) => [styles.chip, pressed && styles.pressed]}
            onPress={() => onChoose({ term: query, from: 'topSearches', index })}
            accessibilityRole="link"
          >
            <Text testID="popular_searches_list_text" style={styles.text} numberOfLines={1}>
              {query}
            </Text>
          </Pressable>
        ))}
      </View>
    </SearchSection>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  chips: { paddingHorizontal: 16, flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    minHeight: 44,
    maxWidth: '100%',
    paddingHorizontal: 16,
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: Math.min(cornerRadius, 22),
    borderColor: palette.common.lightSage,
  },
  pressed: { opacity: 0.7 },
  text: texts.body,
}));
