import { Pressable, Text, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';

const MAX_VISIBLE_PAGES = 5;

/** Returns at most five page numbers, counted from 0, with the current page in the middle if possible. */
export function getVisiblePages(currentPage: number, totalPages: number) {
  const lastPossibleStart = totalPages - MAX_VISIBLE_PAGES;
  const firstPage = Math.max(0, Math.min(currentPage - 2, lastPossibleStart));
  const count = Math.min(MAX_VISIBLE_PAGES, totalPages);
  return Array.from({ length: count }, (_, index) => firstPage + index);
}

interface Arrow {
  label: string;
  /** Page that the arrow opens. */
  page: number;
  testID: string;
  iconTestID: string;
}

interface Props {
  /** The first page has the number 0. */
  currentPage: number;
  totalPages: number;
  handlePageChange: (page: number) => void;
}

export function Pagination({ currentPage, totalPages, handlePageChange }: Props) {
  if (totalPages <= 1) return null;
  const renderArrow = ({ label, page, testID, iconTestID }: Arrow) => {
    const disabled = page < 0 || page >= totalPages;
    return (
      <Pressable
        testID={testID}
        accessibilityRole="button"
        accessibilityLabel={label}
        disabled={disabled}
        onPress={() => handlePageChange(page)}
        style={({ pressed }) => [styles.touchArea, pressed && styles.pressed]}
      >
        <View
          style={[styles.box, page < currentPage && styles.pointsLeft, disabled && styles.disabled]}
          testID={iconTestID}
        >
          <Icon name="chevron" size={18} color={theme.palette.text.primary} />
        </View>
      </Pressable>
    );
  };
  return (
    <View testID="fav_pagination_container" style={styles.row}>
      {renderArrow({
        label: 'Previous page',
        page: currentPage - 1,
        // The test ID says "next" for the previous page. It can't change, because automated tests look for it.
        testID: 'fav_pagination_next_page',
        iconTestID: 'fav_pagination_next_page_arrow_img',
      })}
      {getVisiblePages(currentPage, totalPages).map((page) => {
        const isCurrent = page === currentPage;
        return (
          <Pressable
            key={page}
            // All pages have this test ID, not only the current one.
            testID="fav_pagination_active_page"
            accessibilityRole="button"
            accessibilityLabel={`Page ${page + 1} of ${totalPages}`}
            accessibilityState={{ selected: isCurrent }}
            aria-current={isCurrent ? 'page' : undefined}
            onPress={() => handlePageChange(page)}
            style={({ pressed }) => [styles.touchArea, pressed && styles.pressed]}
          >
            <View style={[styles.box, isCurrent && styles.current]}>
              <Text testID="fav_pagination_page_no" style={isCurrent ? styles.currentNumber : styles.number}>
                {page + 1}
              </Text>
            </View>
          </Pressable>
        );
      })}
      {renderArrow({
        label: 'Next page',
        page: currentPage + 1,
        testID: 'fav_pagination_next_pg_no',
        iconTestID: 'fav_pagination_arrow',
      })}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  row: { flexDirection: 'row', justifyContent: 'center', paddingVertical: 16 },
  touchArea: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  box: {
    minWidth: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: palette.divider,
  },
  pointsLeft: { transform: [{ rotate: '180deg' }] },
  disabled: { opacity: 0.5, backgroundColor: palette.background.grey1 },
  current: { borderWidth: 2, borderColor: palette.primary.main },
  number: texts.body,
  currentNumber: texts.strong,
}));
