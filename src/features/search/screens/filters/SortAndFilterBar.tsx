import { useState } from 'react';
import { Pressable, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import { getFilterData } from '@/features/search/state/filter';
import { hasFilters } from '@/features/search/state/filterChoices';
import { isListingOutdated } from '@/features/search/state/listing';
import type { RootState } from '@/shell/store/reducers';
import { createStyles, theme } from '@/ui/theme';
import { CompactText } from '@/ui/views/CompactText';
import { Icon, type IconName } from '@/ui/views/Icon';
import { DelayedSpinner } from '@/ui/views/Spinner';
import { ActiveFilterDot } from './ActiveFilterDot';
import { FilterModal } from './FilterModal';
import { SortBy } from './SortBy';

interface FooterButtonProps {
  icon: IconName;
  label: string;
  /** If true, a dot shows that the listing is filtered. */
  isFiltered?: boolean;
  onPress: () => void;
  /** Beginning of the test ids of the button's parts. */
  testID: string;
}

const FooterButton = ({ icon, label, isFiltered = false, onPress, testID }: FooterButtonProps) => (
  <Pressable
    testID={`${testID}_click`}
    style={({ pressed }) => [styles.entry, pressed && styles.pressed]}
    onPress={onPress}
    accessibilityRole="button"
    accessibilityLabel={isFiltered ? `${label}, applied` : label}
  >
    <Icon testID={testID} name={icon} size={20} color={theme.palette.text.primary} />
    <CompactText testID={`${testID}_text`} style={styles.label}>
      {label}
    </CompactText>
    {isFiltered && <ActiveFilterDot />}
  </Pressable>
);

/** Bar below a listing, with the buttons that open the sort orders and the filters. */
export function SortAndFilterBar() {
  const { bottom } = useSafeAreaInsets();
  const isListingFiltered = useSelector((state: RootState) => hasFilters(getFilterData(state)));
  const isOutdated = useSelector(isListingOutdated);
  const [openDialog, setOpenDialog] = useState<'sort' | 'filter'>();
  const close = () => setOpenDialog(undefined);
  return (
    <View style={[styles.bar, { paddingBottom: bottom }]} testID="filter-sortby-wrapper">
      <FooterButton icon="sort" label="Sort" onPress={() => setOpenDialog('sort')} testID="footer_sortIcon" />
      <View style={styles.divider} />
      <FooterButton
        icon="filter"
        label="Filter"
        isFiltered={isListingFiltered}
        onPress={() => setOpenDialog('filter')}
        testID="footer_filterIcon"
      />
      {/* If the products for a new filter take long to load, this shows that the shopper's choice was accepted. */}
      {isOutdated && (
        <View style={styles.spinner}>
          <DelayedSpinner style={styles.spinnerCircle} />
        </View>
      )}
      {openDialog === 'sort' && <SortBy onClose={close} />}
      {openDialog === 'filter' && <FilterModal onClose={close} />}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    borderTopWidth: 1,
    borderTopColor: palette.common.dividerline,
    backgroundColor: palette.background.white,
  },
  entry: {
    flex: 1,
    height: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  pressed: { opacity: 0.7 },
  label: {
    ...texts.strong,
    textTransform: 'uppercase',
  },
  // The padding leaves space for the number of products, which appears there while the shopper scrolls.
  spinner: {
    position: 'absolute',
    bottom: '100%',
    left: 0,
    right: 0,
    paddingBottom: 76,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  spinnerCircle: {
    padding: 10,
    borderRadius: 28,
    backgroundColor: palette.background.white,
    boxShadow: '0 2px 10px rgba(0, 0, 0, 0.2)',
  },
  divider: { width: 1, height: 24, backgroundColor: palette.common.lightSage },
}));

/** Names under which the web shop uses this code. */
export { SortAndFilterBar as FilterBtn };
